// Draws a picture into another one. Needs only a main for the fragments.
#pragma cull Off
#pragma depth-test Disabled
#pragma depth-write off
#include "frame"

VARYING vec2 Uv;
#ifdef VERTEX
void main()
{
  Uv = TexCoord;
  gl_Position = vec4(Position.xy * 2.0 - 1.0, 0.0, 1.0);
}
#endif
