// The cover of a scratch card, there as far as the alpha of the mask goes.
#pragma queue 3000
#pragma property _MainTex texture white
#pragma property _Color vector 1 1 1 1
#pragma property _Blend_Texture texture white
#pragma blend SourceAlpha OneMinusSourceAlpha
#pragma depth-write off
#pragma cull Off

#pragma pass Color
#include "unlit"
#ifdef FRAGMENT
void main()
{
  vec4 color = texture(_MainTex, Uv) * VertexColor;
  Result = vec4(color.rgb, color.a * texture(_Blend_Texture, Uv).a);
}
#endif
