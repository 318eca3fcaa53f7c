#pragma keywords ALPHA_TEXTURE
#pragma queue 3000
#pragma property _MainTex texture white
#pragma property _AlphaTex texture white
#pragma property _Color vector 1 1 1 1
#pragma blend SourceAlpha OneMinusSourceAlpha
#pragma depth-write off
#pragma cull Off

#pragma pass Color
#include "unlit"
#ifdef FRAGMENT
void main()
{
  Result = texture(_MainTex, Uv) * VertexColor;
#ifdef ALPHA_TEXTURE
  Result.a *= texture(_AlphaTex, Uv).r;
#endif
}
#endif
