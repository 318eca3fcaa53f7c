// A thing between the elements of a panel, drawn after them. With the comparison 3 only the area with its mark shows it.
#pragma queue 3002
#pragma property _ID float 1
#pragma property _StencilComp float 8
#pragma stencil [_ID] [_StencilComp] Keep

#pragma pass Color
#define FINE_MESH
#include "lit"
#ifdef VERTEX
void main() { PlaceLit(TexCoord); }
#else
void main() { Result = vec4(Lit(VertexColor.rgb), 1.0); }
#endif
