// Falling drops: upright streaks that turn to the camera. Those right before it would be in the way.
#pragma queue 3000
#pragma cull Off
#pragma depth-write off
#pragma blend SourceAlpha OneMinusSourceAlpha
#pragma property _Color vector 0.9 0.95 1 0.5
#pragma property _Width float 0.014

#pragma pass Color
#include "mesh"
VARYING vec4 Tint;
#ifdef VERTEX
void main()
{
  FindPlacement();
  vec3 world = ToWorld(Position), sight = world - CameraPosition.xyz;
  float distance = length(sight);
  world += normalize(vec3(sight.z, 0.0, -sight.x)) * (TexCoord.x * _Width);
  Tint = vec4(_Color.rgb, _Color.a * TexCoord.y * smoothstep(1.0, 4.0, distance));
  gl_Position = ViewProjection * vec4(world, 1.0);
}
#else
void main() { Result = Tint; }
#endif
