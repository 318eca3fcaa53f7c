// Moves each row of a picture aside and each column up or down, in waves.
#pragma property _MainTex texture black
#pragma property _Wave vector 0.01 4 0 0 // how far, how many waves, how much of one has passed

#pragma pass Sway
#include "effect"
#ifdef FRAGMENT
void main()
{
  vec2 wave = sin((Uv.yx * _Wave.y + _Wave.z) * 6.2831853);
  Result = texture(_MainTex, Uv + wave * _Wave.x);
}
#endif
