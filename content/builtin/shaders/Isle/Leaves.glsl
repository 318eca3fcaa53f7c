// Plants in the wind. Posts and houses are drawn like this, too, without wind.
#pragma tag Reflection Plain
#pragma tag ShadowPro Opaque

#pragma pass Color
#define FINE_MESH
#include "lit"
#include "Isle/wind"
#include "Isle/fading"
#ifdef VERTEX
void main()
{
  PlaceLit(TexCoord);
  gl_Position = ViewProjection * vec4(Sway(ToWorld(Position)), 1.0);
}
#else
void main()
{
  Result = vec4(Lit(VertexColor.rgb), _Shown);
}
#endif

#pragma pass Depth
#include "mesh"
#include "Isle/wind"
#ifdef VERTEX
void main()
{
  FindPlacement();
  vec3 still = ToWorld(Position);
  gl_Position = ViewProjection * vec4(mix(still, Sway(still), CameraPosition.w), 1.0);
}
#else
void main() { }
#endif
