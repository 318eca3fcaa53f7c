#pragma property _MainTex texture black

#pragma pass Color
#include "effect"
#ifdef FRAGMENT
uniform sampler2D _MainTex;
void main() { Result = texture(_MainTex, Uv); }
#endif
