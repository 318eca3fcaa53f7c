// How far away things are that the camera sees, from 0 at the camera to 1 at its far plane. Needs "frame".
#if !defined(DISTANCE) && defined(FRAGMENT)
#define DISTANCE
uniform sampler2D _CameraDepthTexture;
float DistanceAt(vec2 place)
{
  float depth = textureLod(_CameraDepthTexture, place, 0.0).r * 2.0 - 1.0;
  bool isOrthographic = Planes.z > -1.0;
  return (isOrthographic ? (Planes.w - depth) / Planes.z : Planes.w / (depth + Planes.z)) / Planes.y;
}
#endif
