// A separable blur: along one direction; the other one is a second pass.
#pragma property _MainTex texture black
#pragma property _Step vector 0 0 0 0 // in texels

#pragma pass Blur
#include "effect"
#include "softness"
#ifdef FRAGMENT
void main() { Result = Soften(_MainTex, Uv, _Step.xy); }
#endif
