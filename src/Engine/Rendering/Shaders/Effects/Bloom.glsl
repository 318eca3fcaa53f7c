// Lets bright parts of a picture shine over their edges.
#pragma property _MainTex texture black
#pragma property _Glow texture black
#pragma property _Settings vector 0.9 0.5 1 0 // threshold, width of the soft passage to it, intensity

#pragma pass Bright
#include "effect"
#ifdef FRAGMENT
void main()
{
  vec3 color = texture(_MainTex, Uv).rgb;
  float brightness = max(color.r, max(color.g, color.b));
  float knee = max(_Settings.y, 0.0001);
  float soft = clamp(brightness - _Settings.x + knee, 0.0, 2.0 * knee);
  float part = max(soft * soft / (4.0 * knee), brightness - _Settings.x) / max(brightness, 0.0001);
  Result = vec4(color * part, 1.0);
}
#endif

#pragma pass Spread
#include "effect"
#ifdef FRAGMENT
void main()
{
  vec2 texel = 1.0 / vec2(textureSize(_MainTex, 0));
  Result = (texture(_MainTex, Uv + texel * vec2(-1.0, -1.0)) + texture(_MainTex, Uv + texel * vec2(1.0, -1.0))
    + texture(_MainTex, Uv + texel * vec2(-1.0, 1.0)) + texture(_MainTex, Uv + texel * vec2(1.0, 1.0))) * 0.25;
}
#endif

#pragma pass Combine
#include "effect"
#ifdef FRAGMENT
void main()
{
  vec4 color = texture(_MainTex, Uv);
  Result = vec4(color.rgb + texture(_Glow, Uv).rgb * _Settings.z, color.a);
}
#endif
