// Opaque buildings.
#pragma pass Color
#include "Lumivale/fade"
#ifdef FRAGMENT
void main() { Result = vec4(Fade().rgb, 1.0); }
#endif
