// Tints what is dark, between and bright in a picture, each with its own colour.
#pragma property _MainTex texture black
#pragma property _Shadows vector 1 1 1 1
#pragma property _Midtones vector 1 1 1 1
#pragma property _Highlights vector 1 1 1 1
#pragma property _Amount float 1

// Multiplies each part by its colour.
#pragma pass Weighted
#include "step"
#include "colors"
#ifdef FRAGMENT
vec4 Change(vec4 color)
{
  float light = Luminance(color.rgb), dark = 1.0 - smoothstep(0.0, 0.5, light), bright = smoothstep(0.5, 1.0, light);
  vec3 tint = _Shadows.rgb * dark + _Midtones.rgb * (1.0 - dark - bright) + _Highlights.rgb * bright;
  return vec4(mix(color.rgb, color.rgb * tint, _Amount), color.a);
}
#endif

// Lifts the shadows, bends what is between, and multiplies the highlights.
#pragma pass Bent
#include "step"
#ifdef FRAGMENT
vec4 Change(vec4 color)
{
  vec3 lifted = clamp(color.rgb + (_Shadows.rgb - 1.0) * 0.5 * (1.0 - color.rgb), 0.0, 1.0);
  vec3 bent = _Highlights.rgb * pow(lifted, 1.0 / max(_Midtones.rgb, 0.001));
  return vec4(mix(color.rgb, bent, _Amount), color.a);
}
#endif
