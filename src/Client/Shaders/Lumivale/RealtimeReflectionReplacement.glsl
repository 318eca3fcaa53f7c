// The scene as a mirror on the ground shows it: light and colours, without shadows.
#pragma tag Reflection Plain
#pragma property _MainTex texture white
#pragma property _Color vector 1 1 1 1
#pragma property _MainColor vector 1 1 1 1

#pragma pass Color
#include "lit"
#ifdef VERTEX
void main() { PlaceLit(TexCoord); }
#else
uniform sampler2D _MainTex;
uniform vec4 _Color; // of things
uniform vec4 _MainColor; // of actors
void main() { Result = vec4(Lit(texture(_MainTex, Uv).rgb * _Color.rgb * _MainColor.rgb * VertexColor.rgb), 1.0); }
#endif
