// Everything of the user interface: texture and vertex colour, cut to a rectangle, with a stencil for masks.
#pragma queue 3000
#pragma keywords ALPHA_TEXTURE ALPHA_CLIP
#pragma property _MainTex texture white
#pragma property _AlphaTex texture white
#pragma property _Color vector 1 1 1 1
#pragma property _ClipRect vector -1e9 -1e9 1e9 1e9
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

#pragma pass Color
#include "mesh"

VARYING vec2 Uv;
VARYING vec4 VertexColor;
VARYING vec2 Place;
#ifdef VERTEX
uniform vec4 _Color;
void main()
{
  FindPlacement();
  gl_Position = ViewProjection * vec4(ToWorld(Position), 1.0);
  Uv = TexCoord;
  VertexColor = Color * _Color;
  Place = Position.xy;
}
#else
uniform sampler2D _MainTex;
uniform sampler2D _AlphaTex;
uniform vec4 _ClipRect;
void main()
{
  vec4 color = texture(_MainTex, Uv) * VertexColor;
#ifdef ALPHA_TEXTURE
  color.a *= texture(_AlphaTex, Uv).r;
#endif
  vec2 inside = step(_ClipRect.xy, Place) * step(Place, _ClipRect.zw);
  color.a *= inside.x * inside.y;
#ifdef ALPHA_CLIP
  if (color.a < 0.002)
    discard;
#endif
  Result = color;
}
#endif
