// Stands in for shaders that are missing: easy to notice.
#pragma pass Color
#include "mesh"
#ifdef VERTEX
void main()
{
  FindPlacement();
  gl_Position = ViewProjection * vec4(ToWorld(Position), 1.0);
}
#else
void main() { Result = vec4(1.0, 0.0, 1.0, 1.0); }
#endif
