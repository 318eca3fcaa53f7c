// Lets a pass change each pixel of a picture by itself, in "vec4 Change(vec4 color)". All such passes of a camera that
// follow each other run as one, so helpers that two of them have must stand in a file like "colors".
#ifndef STEP
#define STEP
#pragma property _MainTex texture black // as it was before the first of them
#include "effect"
#ifdef FRAGMENT
vec4 TakePixel() { return texelFetch(_MainTex, ivec2(Uv * vec2(textureSize(_MainTex, 0))), 0); }
#if !defined(MERGED) && !defined(BLENDED)
vec4 Change(vec4 color);
void main() { Result = Change(TakePixel()); }
#endif
#endif
#endif
