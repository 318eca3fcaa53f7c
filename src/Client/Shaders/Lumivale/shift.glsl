// Shifts of hue, saturation and value, each as a part of the whole.
#include "colors"
#if !defined(SHIFT) && defined(FRAGMENT)
#define SHIFT
vec3 Shift(vec3 color, vec3 shift)
{
  vec3 hsv = ToHsv(clamp(color, 0.0, 1.0));
  return FromHsv(vec3(hsv.x + shift.x, clamp(hsv.y * (1.0 + shift.y), 0.0, 1.0), hsv.z * (1.0 + shift.z)));
}

// How near a hue is to one of the six that the circle begins its parts with.
float Nearness(float hue, float part)
{
  float distance = abs(hue * 6.0 - part);
  return clamp(1.0 - min(distance, 6.0 - distance), 0.0, 1.0);
}
#endif
