// Depth of field: blurs what isn't at the focal distance.
#pragma property _MainTex texture black
#pragma property _LowRez texture black
#pragma property _CurveParams vector 1 0.05 1 0.1 // depth of the part that is sharp, how fast things around it blur, and where it lies
#pragma property _Offsets vector 1 0 0 0 // xy: a direction, in pixels; z: how much what is near may cover what is sharp

// Keeps the circle of confusion of each pixel in alpha, so that what is sharp doesn't bleed into its surroundings.
#pragma pass Measure
#include "effect"
#include "Lumivale/focus"
#ifdef FRAGMENT
void main() { Result = vec4(texture(_MainTex, Uv).rgb, 0.02 + 0.98 * Blurriness(DistanceAt(Uv))); }
#endif

#pragma pass Blur
#include "effect"
#ifdef FRAGMENT
void main()
{
  float reach = max(texture(_MainTex, Uv).a, _Offsets.z);
  vec2 way = _Offsets.xy * reach / vec2(textureSize(_MainTex, 0));
  vec4 sum = vec4(0.0);
  float blurriness = 0.0;
  for (int i = -3; i <= 3; i++)
  {
    vec4 color = texture(_MainTex, Uv + way * float(i));
    sum += vec4(color.rgb, 1.0) * (color.a * float(4 - abs(i))); // equal shares would make squares of small lights
    blurriness += color.a;
  }
  Result = vec4(sum.rgb / sum.a, blurriness / 7.0);
}
#endif

#pragma pass Show
#include "cover"
#include "Lumivale/focus"
#ifdef FRAGMENT
vec4 Cover()
{
  vec4 blurred = texture(_LowRez, Uv);
  float own = DistanceAt(Uv), near = own < _CurveParams.w + _CurveParams.y ? clamp(blurred.a * _Offsets.z, 0.0, 1.0) : 0.0;
  // A little out of focus is a picture that is blurred a little, not a sharp one with a blurred one shining through.
  return vec4(blurred.rgb, max(clamp(Blurriness(own) * 4.0, 0.0, 1.0), near));
}
#endif

// For whoever sets it up: what is sharp is black, what is blurred white.
#pragma pass ShowFocus
#include "cover"
#include "Lumivale/focus"
#ifdef FRAGMENT
vec4 Cover() { return vec4(vec3(Blurriness(DistanceAt(Uv))), 1.0); }
#endif
