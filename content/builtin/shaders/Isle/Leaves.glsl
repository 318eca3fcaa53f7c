// Plants in the wind. The alpha of a vertex says how far it sways. What would hide the player opens up.
#pragma tag Reflection Plain
#pragma tag ShadowPro Solid
#pragma property _Wind float 1

#pragma pass Color
#include "lit"
VARYING vec3 Place;
#ifdef VERTEX
uniform float _Wind;
void main()
{
  PlaceLit(TexCoord);
  vec3 world = ToWorld(Position);
  float gust = sin(dot(world.xz, vec2(0.21, 0.13)) - Time.y * 1.1) * 0.5 + 0.7;
  float flutter = sin(dot(world, vec3(2.3, 1.1, 1.7)) + Time.y * 3.7) * 0.25;
  world += vec3(0.8, -0.15, 0.35) * ((gust + flutter) * Color.a * _Wind * 0.55);
  Place = world;
  gl_Position = ViewProjection * vec4(world, 1.0);
}
#else
uniform vec4 _Player; // the point that the camera looks at; w is 0 while there is none

// How much is left of a point: less near the line of sight, and none of it before the player.
float Share()
{
  vec3 sight = _Player.xyz - CameraPosition.xyz;
  vec3 way = Place - CameraPosition.xyz;
  float along = dot(way, sight) / dot(sight, sight);
  float aside = length(way - sight * along);
  return max(smoothstep(0.55, 1.5, aside), smoothstep(0.86, 0.98, along));
}

void main()
{
  if (_Player.w > 0.0)
  {
    vec2 cell = mod(gl_FragCoord.xy, 4.0);
    float grain = fract(dot(floor(cell), vec2(0.25, 0.5625)) + 0.03);
    if (grain >= Share())
      discard;
  }
  Result = vec4(Lit(VertexColor.rgb), 1.0);
}
#endif

#pragma pass Depth
#include "depth"
