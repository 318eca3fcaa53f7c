#pragma tag Reflection Plain
#pragma tag ShadowPro Solid
#pragma property _MainTex texture white
#pragma property _Color vector 1 1 1 1

#pragma pass Color
#include "lit"
#ifdef VERTEX
uniform vec4 _MainTex_Tiling;
void main() { PlaceLit(TexCoord * _MainTex_Tiling.xy + _MainTex_Tiling.zw); }
#else
void main()
{
  Result = vec4(Lit(texture(_MainTex, Uv).rgb * _Color.rgb * VertexColor.rgb), 1.0);
}
#endif

#pragma pass Depth
#include "depth"
