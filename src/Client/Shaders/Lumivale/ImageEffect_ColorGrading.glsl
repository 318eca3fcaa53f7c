// Grades the colours of a picture by lookup tables (LUTs).
#pragma keywords ENABLE_COLOR_GRADING ENABLE_USER_LUT
#pragma property _MainTex texture black
#pragma property _WhiteBalance vector 1 1 1 0
#pragma property _Lift vector 0 0 0 1
#pragma property _Gamma vector 1 1 1 1
#pragma property _Gain vector 1 1 1 1
#pragma property _ContrastGainGamma vector 1 1 1 0
#pragma property _Vibrance float 0
#pragma property _HSV vector 0 1 1 0
#pragma property _ChannelMixerRed vector 1 0 0 0
#pragma property _ChannelMixerGreen vector 0 1 0 0
#pragma property _ChannelMixerBlue vector 0 0 1 0
#pragma property _CurveTex texture white
#pragma property _InternalLutTex texture white
#pragma property _InternalLutParams vector 0 0 0 0 // the table's size, as LookUp wants it
#pragma property _UserLutTex texture white
#pragma property _UserLutParams vector 0 0 0 0 // the same, and how much of the table is seen
#pragma property _Color vector 1 1 1 1

// Makes the LUT of the settings from a neutral one.
#pragma pass Bake
#include "effect"
#include "colors"
#ifdef FRAGMENT
// From linear RGB to the responses of the eye's three cones (LMS).
const mat3 Cones = mat3(0.390405, 0.0708416, 0.0231082, 0.549941, 0.963172, 0.128021, 0.00892632, 0.00135775, 0.936245);

vec4 Curve(float value) { return textureLod(_CurveTex, vec2((clamp(value, 0.0, 1.0) * 255.0 + 0.5) / 256.0, 0.5), 0.0); }

void main()
{
  vec3 color = texture(_MainTex, Uv).rgb;
  color = FromLight(max(inverse(Cones) * (Cones * ToLight(color) * _WhiteBalance.xyz), 0.0));
  color = _Gain.rgb * (_Lift.rgb * (1.0 - color) + pow(color, 1.0 / max(_Gamma.rgb, 0.001)));
  color = max((color - 0.5) * _ContrastGainGamma.x + 0.5, 0.0);
  color = pow(color * _ContrastGainGamma.y, vec3(_ContrastGainGamma.z));

  vec3 hsv = ToHsv(color);
  float saturation = hsv.y * _HSV.y * (1.0 + _Vibrance * (1.0 - hsv.y)); // vibrance leaves strong colours alone
  color = FromHsv(vec3(hsv.x + _HSV.x, clamp(saturation, 0.0, 1.0), hsv.z * _HSV.z));

  color = vec3(dot(color, _ChannelMixerRed.rgb), dot(color, _ChannelMixerGreen.rgb), dot(color, _ChannelMixerBlue.rgb));
  color = vec3(Curve(color.r).r, Curve(color.g).g, Curve(color.b).b);
  Result = vec4(Curve(color.r).a, Curve(color.g).a, Curve(color.b).a, 1.0);
}
#endif

#pragma pass Grade
#include "step"
#include "colors"
#ifdef FRAGMENT
vec4 Change(vec4 color)
{
#ifdef ENABLE_COLOR_GRADING
  color.rgb = LookUp(_InternalLutTex, _InternalLutParams.xyz, color.rgb);
#endif
#ifdef ENABLE_USER_LUT
  color.rgb = mix(color.rgb, LookUp(_UserLutTex, _UserLutParams.xyz, color.rgb), _UserLutParams.w);
#endif
  return color;
}
#endif

// For tables that only weaken red, green and blue: multiplies what is there already.
#pragma pass Tint
#pragma blend Zero SourceColor
#define BLENDED
#include "step"
#ifdef FRAGMENT
vec4 Change(vec4 color) { return color * _Color; }
#ifndef MERGED
void main() { Result = _Color; }
#endif
#endif
