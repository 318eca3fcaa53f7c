// Shifts hue, saturation and value of a picture: of the whole, or of each range of hues.
#pragma property _MainTex texture black
#pragma property _Master vector 0 0 0 0
#pragma property _Reds vector 0 0 0 0
#pragma property _Yellows vector 0 0 0 0
#pragma property _Greens vector 0 0 0 0
#pragma property _Cyans vector 0 0 0 0
#pragma property _Blues vector 0 0 0 0
#pragma property _Magentas vector 0 0 0 0

#pragma pass All
#include "step"
#include "Lumivale/shift"
#ifdef FRAGMENT
vec4 Change(vec4 color) { return vec4(Shift(color.rgb, _Master.xyz), color.a); }
#endif

#pragma pass Ranges
#include "step"
#include "Lumivale/shift"
#ifdef FRAGMENT
vec4 Change(vec4 color)
{
  float hue = ToHsv(color.rgb).x;
  vec3 shift = _Master.xyz + _Reds.xyz * Nearness(hue, 0.0) + _Yellows.xyz * Nearness(hue, 1.0) + _Greens.xyz * Nearness(hue, 2.0)
    + _Cyans.xyz * Nearness(hue, 3.0) + _Blues.xyz * Nearness(hue, 4.0) + _Magentas.xyz * Nearness(hue, 5.0);
  return vec4(Shift(color.rgb, shift), color.a);
}
#endif

// The world as a beaten player sees it: pale, cold and with hard shadows; only red keeps a little of its colour.
#pragma pass Death
#include "step"
#include "Lumivale/shift"
#ifdef FRAGMENT
vec4 Change(vec4 color)
{
  vec3 shifted = Shift(color.rgb, _Master.xyz);
  float light = Luminance(shifted), red = clamp((shifted.r - max(shifted.g, shifted.b)) * 2.0, 0.0, 0.6);
  vec3 pale = mix(vec3(0.92, 0.97, 1.04), vec3(1.0), light) * smoothstep(-0.1, 1.0, light);
  return vec4(mix(pale, shifted, red), color.a);
}
#endif
