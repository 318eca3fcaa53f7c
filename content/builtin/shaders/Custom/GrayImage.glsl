// A picture of the interface with less colour in it, and a tint over it as strong as its alpha.
#pragma keywords ALPHA_TEXTURE
#pragma property _MainTex texture white
#pragma property _AlphaTex texture white
#pragma property _SaturationScale float 0
#pragma property _Color1 vector 0 0 0 0

#pragma pass Color
#include "ui"
#ifdef FRAGMENT
void main()
{
  vec4 color = texture(_MainTex, Uv) * VertexColor;
#ifdef ALPHA_TEXTURE
  color.a *= texture(_AlphaTex, Uv).r;
#endif
  float gray = dot(color.rgb, vec3(0.299, 0.587, 0.114));
  color.rgb = mix(mix(vec3(gray), color.rgb, _SaturationScale), _Color1.rgb, _Color1.a);
  Result = Cut(color);
}
#endif
