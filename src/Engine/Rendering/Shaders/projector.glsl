// Throws something onto the surfaces it is drawn with again. The mesh is cut to what the projector reaches.
#pragma queue 2501
#pragma depth-write off
#pragma depth-offset -1
#pragma clip-planes 6
#include "mesh"

VARYING vec2 Uv;
VARYING float Depth;
#ifdef VERTEX
uniform mat4 _Projector;
uniform vec4 _ProjectorPart; // of its picture, which the matrix leads to: corner and size
void main()
{
  FindPlacement();
  vec4 world = vec4(ToWorld(Position), 1.0);
  gl_Position = ViewProjection * world;
  vec4 place = _Projector * world;
  gl_ClipDistance[0] = place.w - place.x;
  gl_ClipDistance[1] = place.w + place.x;
  gl_ClipDistance[2] = place.w - place.y;
  gl_ClipDistance[3] = place.w + place.y;
  gl_ClipDistance[4] = place.w - place.z;
  gl_ClipDistance[5] = place.w + place.z;
  Uv = _ProjectorPart.xy + (place.xy / place.w * 0.5 + 0.5) * _ProjectorPart.zw;
  Depth = place.z / place.w * 0.5 + 0.5;
}
#endif
