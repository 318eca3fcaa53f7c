// What everything of the user interface shares: its place, its tint, and what masks cut off. Needs a main for the fragments.
#pragma queue 3000
#pragma keywords ALPHA_CLIP TEXTURE_MASK
#pragma property _Color vector 1 1 1 1
#pragma property _IsClipped float 0
#pragma switch CLIPPED _IsClipped
#pragma property _ClipRect vector -1e9 -1e9 1e9 1e9 // left, bottom, right, top
#pragma property _ClipSharpness vector 1e6 1e6 1e6 1e6 // of each edge: 1 / the width of its fading
#pragma property _MaskTex texture white
#pragma property _MaskRect vector 0 0 1 1
#pragma property _Stencil float 0
#pragma property _StencilComp float 8
#pragma property _StencilOp float 0
#pragma property _StencilReadMask float 255
#pragma property _StencilWriteMask float 255
#pragma property _ColorMask float 15
#pragma blend SourceAlpha OneMinusSourceAlpha
#pragma depth-write off
#pragma cull Off
#pragma stencil [_Stencil] [_StencilComp] [_StencilOp] [_StencilReadMask] [_StencilWriteMask]
#pragma color-mask [_ColorMask]
#include "mesh"

VARYING vec2 Uv;
VARYING vec2 Uv2;
VARYING vec4 VertexColor;
VARYING vec2 Place;
#ifdef VERTEX
void main()
{
  FindPlacement();
  gl_Position = ViewProjection * vec4(ToWorld(Position), 1.0);
  Uv = TexCoord;
  Uv2 = TexCoord1;
  VertexColor = Color * _Color;
  Place = Position.xy;
}
#else
// What the masks leave of a colour.
vec4 Cut(vec4 color)
{
#ifdef CLIPPED
  vec2 inside = clamp((Place - _ClipRect.xy) * _ClipSharpness.xy, 0.0, 1.0) * clamp((_ClipRect.zw - Place) * _ClipSharpness.zw, 0.0, 1.0);
  color.a *= inside.x * inside.y;
#endif
#ifdef TEXTURE_MASK
  color.a *= texture(_MaskTex, (Place - _MaskRect.xy) / (_MaskRect.zw - _MaskRect.xy)).a;
#endif
#ifdef ALPHA_CLIP
  if (color.a < 0.002)
    discard;
#endif
  return color;
}
#endif
