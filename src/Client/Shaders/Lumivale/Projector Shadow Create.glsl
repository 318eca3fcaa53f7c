// The flat shape of an actor, of which a projector makes a shadow. Who fades loses his shadow too.
#pragma tag ShadowPro Opaque
#pragma cull Off
#pragma property _Alphabias float 0

#pragma pass
#include "mesh"
#ifdef VERTEX
void main()
{
  FindPlacement();
  gl_Position = ViewProjection * vec4(ToWorld(Position), 1.0);
}
#else
void main() { Result = vec4(0.0, 0.0, 0.0, clamp(1.0 + _Alphabias, 0.0, 1.0)); }
#endif
