// Walls that turn transparent when somebody comes near. The blending is the material's own, so that it is opaque otherwise.
#pragma keywords ENABLE_TRANSDISSOLVE _ALPHATEST_ON _ALPHABLEND_ON _ALPHAPREMULTIPLY_ON
#pragma property _MainTex texture white
#pragma property _Color vector 1 1 1 1
#pragma property _DissolveFactor float 0
#pragma property _trans_dissolve float 0
#pragma property _SrcBlend float 1
#pragma property _DstBlend float 0
#pragma blend [_SrcBlend] [_DstBlend]

#pragma pass Color
#include "lit"
#ifdef VERTEX
uniform vec4 _MainTex_Tiling;
void main() { PlaceLit(TexCoord * _MainTex_Tiling.xy + _MainTex_Tiling.zw); }
#else
void main()
{
  vec4 color = texture(_MainTex, Uv) * _Color;
#ifdef _ALPHATEST_ON
  if (color.a < 0.5)
    discard;
#endif
#ifdef ENABLE_TRANSDISSOLVE
  color.a *= 1.0 - _DissolveFactor * 0.85;
#endif
  Result = vec4(Lit(color.rgb * VertexColor.rgb), color.a);
}
#endif

#pragma pass Depth
#include "depth"
