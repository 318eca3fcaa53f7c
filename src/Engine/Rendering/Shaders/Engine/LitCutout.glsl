// Alpha test, for leaves and fences: what is more transparent than the limit isn't there.
#pragma queue 2450
#pragma tag Reflection Plain
#pragma tag ShadowPro Opaque
#pragma property _MainTex texture white
#pragma property _Color vector 1 1 1 1
#pragma property _Cutoff float 0.5
#pragma cull Off

#pragma pass Color
#include "lit"
#ifdef VERTEX
uniform vec4 _MainTex_Tiling;
void main() { PlaceLit(TexCoord * _MainTex_Tiling.xy + _MainTex_Tiling.zw); }
#else
void main()
{
  vec4 color = texture(_MainTex, Uv) * _Color * VertexColor;
  if (color.a < _Cutoff)
    discard;
  Result = vec4(Lit(color.rgb), 1.0);
}
#endif

#pragma pass Depth
#include "mesh"
VARYING vec2 Uv;
#ifdef VERTEX
uniform vec4 _MainTex_Tiling;
void main()
{
  FindPlacement();
  gl_Position = ViewProjection * vec4(ToWorld(Position), 1.0);
  Uv = TexCoord * _MainTex_Tiling.xy + _MainTex_Tiling.zw;
}
#else
void main()
{
  if (texture(_MainTex, Uv).a * _Color.a < _Cutoff)
    discard;
}
#endif
