// Radial blur towards a point, as fast movement has it.
#include "Lumivale/pull"

#pragma pass Show
#include "cover"
#include "Lumivale/zoom"
#ifdef FRAGMENT
vec4 Cover()
{
  vec2 pulled = PulledPart(Uv, _Center.xy, _Params);
  return vec4(texture(_Blurred, Uv).rgb * pulled.y, pulled.x);
}
#endif
