// One picture of a sheet, chosen by its column and its row from the bottom; AssistSpriteShaderaa steps through them.
#pragma queue 3000
#pragma property _MainTex texture white
#pragma property _Color vector 1 1 1 1
#pragma property _CellWidth float 1
#pragma property _CellHeight float 1
#pragma property _IndexX float 0
#pragma property _IndexY float 0
#pragma blend SourceAlpha OneMinusSourceAlpha
#pragma depth-write off
#pragma cull Off

#pragma pass Color
#include "unlit"
#ifdef FRAGMENT
void main()
{
  vec4 color = texture(_MainTex, (Uv + vec2(_IndexX, _IndexY)) * vec2(_CellWidth, _CellHeight)) * VertexColor;
  Result = vec4(AddFog(color.rgb), color.a);
}
#endif
