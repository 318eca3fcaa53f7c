// A picture at a quarter of its size: each of the four samples lies between four pixels and fetches them all.
#pragma property _MainTex texture black

#pragma pass Color
#include "effect"
#ifdef FRAGMENT
void main()
{
  vec2 up = 1.0 / vec2(textureSize(_MainTex, 0)), down = vec2(up.x, -up.y);
  Result = 0.25 * (texture(_MainTex, Uv + up) + texture(_MainTex, Uv - up) + texture(_MainTex, Uv + down) + texture(_MainTex, Uv - down));
}
#endif
