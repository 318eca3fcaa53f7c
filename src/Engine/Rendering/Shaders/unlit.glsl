// The texture as it is, tinted by the material and the vertices.
#include "mesh"
#include "fog"

VARYING vec2 Uv;
VARYING vec4 VertexColor;
#ifdef VERTEX
uniform vec4 _MainTex_Tiling;
void main()
{
  FindPlacement();
  gl_Position = ViewProjection * vec4(ToWorld(Position), 1.0);
  Uv = TexCoord * _MainTex_Tiling.xy + _MainTex_Tiling.zw;
  VertexColor = Color;
}
#endif
