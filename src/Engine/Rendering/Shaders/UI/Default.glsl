// A texture with vertex colours; its alpha may be a texture of its own.
#pragma keywords ALPHA_TEXTURE
#pragma property _MainTex texture white
#pragma property _AlphaTex texture white

#pragma pass Color
#include "ui"
#ifdef FRAGMENT
void main()
{
  vec4 color = texture(_MainTex, Uv) * VertexColor;
#ifdef ALPHA_TEXTURE
  color.a *= texture(_AlphaTex, Uv).r;
#endif
  Result = Cut(color);
}
#endif
