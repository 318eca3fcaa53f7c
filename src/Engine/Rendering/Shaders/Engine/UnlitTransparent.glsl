#pragma queue 3000
#pragma property _MainTex texture white
#pragma property _Color vector 1 1 1 1
#pragma blend SourceAlpha OneMinusSourceAlpha
#pragma depth-write off
#pragma cull Off

#pragma pass Color
#include "unlit"
#ifdef FRAGMENT
void main()
{
  vec4 color = texture(_MainTex, Uv) * VertexColor;
  Result = vec4(AddFog(color.rgb), color.a);
}
#endif
