// Lets a pass lay "vec4 Cover()" over a picture, whose alpha says how much it hides. Alone, it needs no copy of the picture.
#pragma blend SourceAlpha OneMinusSourceAlpha
#define BLENDED
#include "step"
#ifdef FRAGMENT
vec4 Cover();
#ifdef MERGED
vec4 Change(vec4 color)
{
  vec4 cover = Cover();
  return vec4(mix(color.rgb, cover.rgb, cover.a), color.a);
}
#else
void main() { Result = Cover(); }
#endif
#endif
