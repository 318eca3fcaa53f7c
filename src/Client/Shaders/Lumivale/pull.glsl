// The pass that pulls a small picture towards a point. Run twice, the second time with a step as long as the whole first way.
#pragma pass Pull
#include "effect"
#include "Lumivale/zoom"
#ifdef FRAGMENT
uniform sampler2D _MainTex;
uniform vec4 _Center;
uniform vec4 _Params;
void main() { Result = Pull(_MainTex, Uv, _Center.xy, _Params); }
#endif
