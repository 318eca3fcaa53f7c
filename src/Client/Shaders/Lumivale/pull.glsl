// The pass that pulls a small picture towards a point. Run twice, the second time with a step as long as the whole first way.
#pragma property _MainTex texture black
#pragma property _Blurred texture black
#pragma property _Center vector 0.5 0.5 0 0
#pragma property _Params vector 0.14 4 0.78 0.99 // as "zoom" wants them

#pragma pass Pull
#include "effect"
#include "Lumivale/zoom"
#ifdef FRAGMENT
void main() { Result = Pull(_MainTex, Uv, _Center.xy, _Params); }
#endif
