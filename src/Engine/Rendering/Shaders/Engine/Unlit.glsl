#pragma tag Reflection Plain
#pragma tag ShadowPro Opaque
#pragma property _MainTex texture white
#pragma property _Color vector 1 1 1 1
#pragma instance _Color

#pragma pass Color
#include "unlit"
#ifdef FRAGMENT
void main() { Result = vec4(AddFog(texture(_MainTex, Uv).rgb * VertexColor.rgb), 1.0); }
#endif

#pragma pass Depth
#include "depth"
