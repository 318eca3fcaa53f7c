// Paper lit from within: bright by itself, and breathing a little.
#pragma property _Strength float 1

#pragma pass Color
#include "mesh"
#include "fog"
#include "Isle/fading"
VARYING vec4 Light;
#ifdef VERTEX
void main()
{
  FindPlacement();
  vec3 world = ToWorld(Position);
  gl_Position = ViewProjection * vec4(world, 1.0);
  float breath = 0.96 + 0.04 * sin(Time.y * 2.6 + world.x * 3.0 + world.z * 5.0);
  Light = vec4(Color.rgb * _Strength * breath, 1.0);
}
#else
void main()
{
  Result = vec4(AddFog(Light.rgb), _Shown);
}
#endif

#pragma pass Depth
#include "depth"
