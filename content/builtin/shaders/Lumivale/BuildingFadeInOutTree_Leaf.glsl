// Leaves, seen from both sides.
#pragma queue 2450
#pragma cull Off
#pragma pass Color
#include "Lumivale/fade"
#ifdef FRAGMENT
void main() { Result = vec4(Fade().rgb, 1.0); }
#endif
