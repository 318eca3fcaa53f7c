// Radial blur towards a point, as fast movement has it.
#pragma property _MainTex texture black
#pragma property _Blurred texture black
#pragma property _Center vector 0.5 0.5 0 0
#pragma property _Params vector 0.14 4 0.78 0.99

#include "Lumivale/pull"

#pragma pass Show
#include "cover"
#include "Lumivale/zoom"
#ifdef FRAGMENT
uniform sampler2D _Blurred;
uniform vec4 _Center;
uniform vec4 _Params;
vec4 Cover()
{
  vec2 pulled = PulledPart(Uv, _Center.xy, _Params);
  return vec4(texture(_Blurred, Uv).rgb * pulled.y, pulled.x);
}
#endif
