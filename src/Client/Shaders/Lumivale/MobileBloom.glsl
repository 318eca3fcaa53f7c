// Lets the bright parts of a picture glow, on a small copy of it.
#pragma property _MainTex texture black
#pragma property _Bloom12 texture black
#pragma property _ColorMix vector 0 0 0 0 // the colour of the glow, its alpha says how much of that
#pragma property _Parameter vector 0.25 0 0 0.65 // a fourth of the brightness; the light that doesn't glow yet

// Finds the bright parts and spreads them across.
#pragma pass Bright
#include "effect"
#include "colors"
#ifdef FRAGMENT
vec3 Glow(float distance)
{
  vec3 color = max(texture(_MainTex, Uv + vec2(distance / float(textureSize(_MainTex, 0).x), 0.0)).rgb - _Parameter.w, 0.0);
  return mix(color, _ColorMix.rgb * Luminance(color), _ColorMix.a);
}
void main()
{
  vec3 sum = Glow(0.0) * 0.2270 + (Glow(1.3846) + Glow(-1.3846)) * 0.3162 + (Glow(3.2308) + Glow(-3.2308)) * 0.0703;
  Result = vec4(sum * _Parameter.x * 4.0, 1.0);
}
#endif

#pragma pass Up
#include "effect"
#include "softness"
#ifdef FRAGMENT
void main() { Result = Soften(_MainTex, Uv, vec2(0.0, 1.0)); }
#endif

// What is bright already can't get much brighter, so light ground doesn't turn white.
#pragma pass Combine
#pragma blend OneMinusTargetColor One
#define BLENDED
#include "step"
#ifdef FRAGMENT
vec4 Change(vec4 color) { return vec4(color.rgb + texture(_Bloom12, Uv).rgb * (1.0 - color.rgb), color.a); }
#ifndef MERGED
void main() { Result = vec4(texture(_Bloom12, Uv).rgb, 0.0); }
#endif
#endif
