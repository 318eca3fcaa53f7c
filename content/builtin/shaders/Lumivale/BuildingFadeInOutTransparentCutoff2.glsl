// Glass and cloth: half transparent, with holes.
#pragma queue 3000
#pragma blend SourceAlpha OneMinusSourceAlpha
#pragma depth-write off
#pragma pass Color
#include "Lumivale/fade"
#ifdef FRAGMENT
void main() { Result = Fade(); }
#endif
