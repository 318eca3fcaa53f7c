// The texture as it is, tinted by the material and the vertices.
// With POINTS each vertex is a billboard of its own. TexCoord.x is its width in pixels at a distance of 1.
#pragma keywords POINTS
#include "mesh"
#include "fog"

uniform vec4 _MainTex_Tiling;
#ifdef POINTS
#define Uv (gl_PointCoord * _MainTex_Tiling.xy + _MainTex_Tiling.zw)
#else
VARYING vec2 Uv;
#endif
VARYING vec4 VertexColor; // with the material's tint
#ifdef VERTEX
void main()
{
  FindPlacement();
  gl_Position = ViewProjection * vec4(ToWorld(Position), 1.0);
  VertexColor = Color * _Color;
#ifdef POINTS
  float width = TexCoord.x / gl_Position.w;
  gl_PointSize = width;
  gl_Position.xy /= 3.0; // the viewport is three times as large, since points whose middle lies outside are dropped
  VertexColor.a *= min(width * width, 1.0); // no point is narrower than a pixel
  if (width <= 0.0)
    gl_Position = vec4(0.0, 0.0, 2.0, 1.0); // beyond the far plane: it isn't there
#else
  Uv = TexCoord * _MainTex_Tiling.xy + _MainTex_Tiling.zw;
#endif
}
#endif
