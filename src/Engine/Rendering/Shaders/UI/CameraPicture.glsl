// What a camera has drawn over nothing: its colours are premultiplied by their alpha.
#pragma property _MainTex texture white

#pragma pass Color
#include "ui"
#ifdef FRAGMENT
void main()
{
  vec4 color = texture(_MainTex, Uv);
  Result = Cut(vec4(color.rgb / max(color.a, 0.001), color.a) * VertexColor);
}
#endif
