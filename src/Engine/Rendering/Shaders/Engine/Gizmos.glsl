// Lines for developers, also through what is before them.
#pragma queue 4000
#pragma depth-test Always
#pragma depth-write off

#pragma pass Color
#include "mesh"
VARYING vec4 VertexColor;
#ifdef VERTEX
void main()
{
  FindPlacement();
  gl_Position = ViewProjection * vec4(ToWorld(Position), 1.0);
  VertexColor = Color;
}
#else
void main() { Result = VertexColor; }
#endif
