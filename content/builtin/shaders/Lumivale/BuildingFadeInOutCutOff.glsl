// Buildings with holes in their texture, such as fences.
#pragma queue 2450
#pragma pass Color
#include "Lumivale/fade"
#ifdef FRAGMENT
void main() { Result = vec4(Fade().rgb, 1.0); }
#endif
