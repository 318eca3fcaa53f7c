// Draws nothing, but marks an area of the picture for the things that may only be seen there.
#pragma queue 3001
#pragma property _ID float 1
#pragma stencil [_ID] Always Replace
#pragma color-mask 0
#pragma depth-write off
#pragma cull Off

#pragma pass Color
#include "mesh"
#ifdef VERTEX
void main()
{
  FindPlacement();
  gl_Position = ViewProjection * vec4(ToWorld(Position), 1.0);
}
#else
void main() { Result = vec4(0.0); }
#endif
