// Blurs a picture that lies behind a panel; the second pass can also take its colours away.
#pragma keywords ENABLE_Luminance
#pragma property _MainTex texture black

#pragma pass Across
#include "effect"
#include "softness"
#ifdef FRAGMENT
void main() { Result = Soften(_MainTex, Uv, vec2(1.0, 0.0)); }
#endif

#pragma pass Up
#include "effect"
#include "softness"
#include "colors"
#ifdef FRAGMENT
void main()
{
  vec4 color = Soften(_MainTex, Uv, vec2(0.0, 1.0));
#ifdef ENABLE_Luminance
  color.rgb = vec3(Luminance(color.rgb));
#endif
  Result = color;
}
#endif
