// Tints the edges of a picture.
#pragma property _Color vector 0 0 0 1
#pragma property _Params vector 0.5 0.5 200 100 // the middle, how sharply the tint begins (0 to 200), and 100 for no tint at all, 0 for a full one

#pragma pass Round
#include "cover"
#ifdef FRAGMENT
vec4 Cover()
{
  float strength = clamp(1.0 - _Params.w * 0.01, 0.0, 1.0), softness = 90.0 / (100.0 + abs(_Params.z)); // 1 is half of the screen
  float start = mix(1.3, 0.55, strength) - softness * 0.5;
  float distance = length((Uv - _Params.xy) * 2.0);
  return vec4(_Color.rgb, _Color.a * strength * smoothstep(start, start + softness + 0.45, distance));
}
#endif

// Follows the edges of the screen instead of a circle.
#pragma pass Frame
#include "cover"
#ifdef FRAGMENT
vec4 Cover()
{
  float strength = clamp(1.0 - _Params.w * 0.01, 0.0, 1.0), softness = 90.0 / (100.0 + abs(_Params.z));
  vec2 way = (Uv - _Params.xy) * 2.0;
  way *= way;
  float distance = sqrt(sqrt(dot(way, way)));
  return vec4(_Color.rgb, _Color.a * strength * smoothstep(1.0 - softness * (0.5 + 0.5 * strength), 1.1, distance));
}
#endif
