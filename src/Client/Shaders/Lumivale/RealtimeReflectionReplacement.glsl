// The scene as a mirror on the ground shows it: light and colours, without shadows.
#pragma tag Reflection Plain
#pragma property _MainTex texture white
#pragma property _Color vector 1 1 1 1 // of things
#pragma property _MainColor vector 1 1 1 1 // of actors

#pragma pass Color
#include "lit"
#ifdef VERTEX
void main() { PlaceLit(TexCoord); }
#else
void main() { Result = vec4(Lit(texture(_MainTex, Uv).rgb * _Color.rgb * _MainColor.rgb * VertexColor.rgb), 1.0); }
#endif
