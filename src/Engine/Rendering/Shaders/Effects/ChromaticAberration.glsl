// Takes red from further out and blue from further in.
#pragma property _MainTex texture black
#pragma property _Amount float 0.01

#pragma pass Split
#include "effect"
#ifdef FRAGMENT
void main()
{
  vec2 shift = (Uv - 0.5) * 2.0 * _Amount;
  vec4 color = texture(_MainTex, Uv);
  Result = vec4(texture(_MainTex, Uv + shift).r, color.g, texture(_MainTex, Uv - shift).b, color.a);
}
#endif
