// The whole of a "Depth" pass for opaque surfaces.
#include "mesh"

#ifdef VERTEX
void main()
{
  FindPlacement();
  gl_Position = ViewProjection * vec4(ToWorld(Position), 1.0);
}
#else
void main() { }
#endif
