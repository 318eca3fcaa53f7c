#pragma property _MainTex texture black

#pragma pass Color
#include "effect"
#ifdef FRAGMENT
void main() { Result = texture(_MainTex, Uv); }
#endif
