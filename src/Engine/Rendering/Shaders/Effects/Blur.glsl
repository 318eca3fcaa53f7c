// Blurs a picture along one direction; the other direction is a second pass.
#pragma property _MainTex texture black
#pragma property _Step vector 0 0 0 0

#pragma pass Blur
#include "effect"
#ifdef FRAGMENT
uniform sampler2D _MainTex;
uniform vec4 _Step; // from one texel to the next

vec4 Pair(float distance)
{
  return texture(_MainTex, Uv + _Step.xy * distance) + texture(_MainTex, Uv - _Step.xy * distance);
}

void main()
{
  // Nine texels of a bell curve: each sample between two of them fetches both.
  Result = texture(_MainTex, Uv) * 0.2270 + Pair(1.3846) * 0.3162 + Pair(3.2308) * 0.0703;
}
#endif
