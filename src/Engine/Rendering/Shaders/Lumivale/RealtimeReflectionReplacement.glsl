// The scene as a mirror on the ground shows it: light and colours, without shadows.
#pragma tag Reflection Plain
#pragma property _MainTex texture white

#pragma pass Color
#include "lit"
#ifdef VERTEX
void main() { PlaceLit(TexCoord); }
#else
uniform sampler2D _MainTex;
void main() { Result = vec4(Lit(texture(_MainTex, Uv).rgb * VertexColor.rgb), 1.0); }
#endif
