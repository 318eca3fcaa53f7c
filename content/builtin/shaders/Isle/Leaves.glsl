// Plants in the wind. The alpha of a vertex says how far it sways. Posts and houses are drawn like this, too, without wind.
#pragma tag Reflection Plain
#pragma tag ShadowPro Solid
#pragma property _Wind float 1
#pragma property _GivesWay float 0
#pragma switch GIVES_WAY _GivesWay

#pragma pass Color
#define FINE_MESH
#include "lit"
#include "Isle/fading"
#ifdef VERTEX
#ifdef GIVES_WAY
uniform vec4 _Obstacle; // whoever walks through the grass

vec3 PushAside(vec3 place, float softness)
{
  vec2 way = place.xz - _Obstacle.xz;
  float push = (1.0 - smoothstep(0.2, 1.4, length(way))) * softness;
  vec2 aside = normalize(way + vec2(0.001)) * push * 0.9;
  return vec3(aside.x, -push * 0.55, aside.y);
}
#endif
void main()
{
  PlaceLit(TexCoord);
  vec3 world = ToWorld(Position);
  float gust = sin(dot(world.xz, vec2(0.21, 0.13)) - Time.y * 1.1) * 0.5 + 0.7;
  float flutter = sin(dot(world, vec3(2.3, 1.1, 1.7)) + Time.y * 3.7) * 0.25;
  world += vec3(0.8, -0.15, 0.35) * ((gust + flutter) * Color.a * _Wind * 0.55);
#ifdef GIVES_WAY
  world += PushAside(world, Color.a);
#endif
  gl_Position = ViewProjection * vec4(world, 1.0);
}
#else
void main()
{
  Result = vec4(Lit(VertexColor.rgb), _Shown);
}
#endif

#pragma pass Depth
#include "depth"
