#pragma tag Reflection Plain
#pragma tag ShadowPro Opaque
#pragma property _MainTex texture white
#pragma switch TEXTURE _MainTex
#pragma property _Color vector 1 1 1 1
#pragma instance _Color

#pragma pass Color
#include "lit"
#ifdef VERTEX
uniform vec4 _MainTex_Tiling;
void main()
{
  PlaceLit(TexCoord * _MainTex_Tiling.xy + _MainTex_Tiling.zw);
  VertexColor *= _Color;
  JoinColorAndLight();
}
#else
void main()
{
  vec3 color = VertexColor.rgb;
#ifdef TEXTURE
  color *= texture(_MainTex, Uv).rgb;
#endif
  Result = vec4(Lit(color), 1.0);
}
#endif

#pragma pass Depth
#include "depth"
