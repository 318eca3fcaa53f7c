#pragma queue 3000
#pragma property _MainTex texture white
#pragma property _Color vector 1 1 1 1
#pragma blend SourceAlpha OneMinusSourceAlpha
#pragma depth-write off

#pragma pass Color
#include "lit"
#ifdef VERTEX
uniform vec4 _MainTex_Tiling;
void main() { PlaceLit(TexCoord * _MainTex_Tiling.xy + _MainTex_Tiling.zw); }
#else
void main()
{
  vec4 color = texture(_MainTex, Uv) * _Color * VertexColor;
  Result = vec4(Lit(color.rgb), color.a);
}
#endif
