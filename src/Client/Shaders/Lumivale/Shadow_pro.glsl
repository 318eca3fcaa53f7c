// Throws the shape that a camera has drawn onto the ground as a shadow.
#pragma property _ShadowTex texture black
#pragma property _FadeTex texture white // bright where the shadow is seen
#pragma property _ShadowIntensity float 0.53
#pragma property _MaskIntensity float 24.5 // the higher, the harder is the edge of that
#pragma blend SourceAlpha OneMinusSourceAlpha

#pragma pass Color
#include "projector"
#ifdef FRAGMENT
void main()
{
  vec2 texel = 1.0 / vec2(textureSize(_ShadowTex, 0));
  float shade = (texture(_ShadowTex, Uv + texel * vec2(-0.7, -0.3)).a + texture(_ShadowTex, Uv + texel * vec2(0.3, -0.7)).a
    + texture(_ShadowTex, Uv + texel * vec2(0.7, 0.3)).a + texture(_ShadowTex, Uv + texel * vec2(-0.3, 0.7)).a) * 0.25;
  Result = vec4(0.0, 0.02, 0.06, shade * _ShadowIntensity * clamp(texture(_FadeTex, Uv).r * _MaskIntensity, 0.0, 1.0));
}
#endif
