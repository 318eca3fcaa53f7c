// A separable blur: along one direction; the other one is a second pass.
#pragma property _MainTex texture black
#pragma property _Step vector 0 0 0 0

#pragma pass Blur
#include "effect"
#include "softness"
#ifdef FRAGMENT
uniform sampler2D _MainTex;
uniform vec4 _Step; // in texels
void main() { Result = Soften(_MainTex, Uv, _Step.xy); }
#endif
