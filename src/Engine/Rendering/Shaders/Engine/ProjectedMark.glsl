// A tinted picture thrown onto the ground, such as a target ring or a warning.
#pragma property _MainTex texture white
#pragma property _Color vector 1 1 1 1
#pragma blend SourceAlpha OneMinusSourceAlpha

#pragma pass Color
#include "projector"
#ifdef FRAGMENT
uniform vec4 _MainTex_Tiling;
void main() { Result = texture(_MainTex, Uv * _MainTex_Tiling.xy + _MainTex_Tiling.zw) * _Color; }
#endif
