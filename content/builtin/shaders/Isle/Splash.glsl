// Drops that burst on the ground: each is a ring that grows and is gone, again and again. The alpha of the vertices says when.
#pragma queue 3000
#pragma cull Off
#pragma depth-write off
#pragma blend SourceAlpha OneMinusSourceAlpha
#pragma property _Color vector 0.95 0.98 1 0.55
#pragma property _Size float 0.07

#pragma pass Color
#include "mesh"
VARYING vec2 Corner;
VARYING float Strength;
#ifdef VERTEX
void main()
{
  FindPlacement();
  float age = fract(Time.y * 2.2 + Color.a);
  Corner = TexCoord * 2.0 - 1.0;
  vec3 world = ToWorld(Position) + vec3(Corner.x, 0.0, Corner.y) * (_Size * (0.25 + 0.75 * age));
  Strength = 1.0 - age;
  gl_Position = ViewProjection * vec4(world, 1.0);
}
#else
void main()
{
  float radius = length(Corner);
  Result = vec4(_Color.rgb, _Color.a * Strength * smoothstep(0.55, 0.85, radius) * (1.0 - smoothstep(0.85, 1.0, radius)));
}
#endif
