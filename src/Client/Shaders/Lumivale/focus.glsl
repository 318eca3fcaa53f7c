// The circle of confusion at a distance, from 0 to 1.
#include "distance"
#ifdef FRAGMENT
float Blurriness(float distance)
{
  float away = max(abs(distance - _CurveParams.w) - _CurveParams.y, 0.0) / max(distance, 0.00001);
  return clamp(away * (_CurveParams.z < 0.0 ? 1000.0 : min(_CurveParams.z, 1000.0)), 0.0, 1.0);
}
#endif
