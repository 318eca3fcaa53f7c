// Everything whose colours are those of its vertices. Looking up a white texture would cost a tenth of a frame in software.
#pragma tag Reflection Plain
#pragma tag ShadowPro Solid

#pragma pass Color
#define FINE_MESH
#include "lit"
#ifdef VERTEX
void main()
{
  PlaceLit(TexCoord);
  JoinColorAndLight();
}
#else
void main() { Result = vec4(Lit(VertexColor.rgb), 1.0); }
#endif

#pragma pass Depth
#include "depth"
