// Surfaces that fade in grain by grain: at 0 nothing of them is there, at 1 all of it. They look like any lit surface otherwise.
#pragma property _MainTex texture white
#pragma property _Color vector 1 1 1 1
#pragma property _Cutoff float 0
#pragma property _DissolveFactor float 1
#include "lit"

#ifdef VERTEX
uniform vec4 _MainTex_Tiling;
void main() { PlaceLit(TexCoord * _MainTex_Tiling.xy + _MainTex_Tiling.zw); }
#else
vec4 Fade()
{
  vec4 color = texture(_MainTex, Uv) * _Color;
  vec2 cell = mod(gl_FragCoord.xy, 4.0);
  float grain = fract(dot(floor(cell), vec2(0.25, 0.5625)) + 0.03);
  if (grain >= _DissolveFactor || color.a < _Cutoff)
    discard;
  return vec4(Lit(color.rgb * VertexColor.rgb), color.a);
}
#endif
