// What is left of an actor, without colours.
#include "mesh"
#include "Actors/dissolve"

#ifdef VERTEX
void main()
{
  FindPlacement();
  gl_Position = ViewProjection * vec4(ToWorld(Position), 1.0);
#ifdef DISSOLVE
  Place = Position;
#endif
}
#else
void main()
{
#ifdef DISSOLVE
  if (Rest() < 0.0)
    discard;
#endif
}
#endif
