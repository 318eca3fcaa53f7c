// Lets a picture sway like something under water, and pulls it towards a point.
#pragma property _ParamsWiggle vector 15.74 0.01 0 0 // waves across the picture, how far they carry, and their time
#include "Lumivale/pull"

#pragma pass Show
#include "step"
#include "Lumivale/zoom"
#ifdef FRAGMENT
vec4 Change(vec4 color)
{
  vec2 place = Uv + sin(Uv.yx * _ParamsWiggle.x + _ParamsWiggle.z * vec2(1.0, 1.3)) * _ParamsWiggle.y;
  vec2 pulled = PulledPart(Uv, _Center.xy, _Params);
  return vec4(mix(texture(_MainTex, place).rgb, texture(_Blurred, place).rgb * pulled.y, pulled.x), color.a);
}
#endif
