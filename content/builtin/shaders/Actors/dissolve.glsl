#pragma switch DISSOLVE _DissolveThreshold
#pragma property _DissolveThreshold float 0

#ifdef DISSOLVE
VARYING vec3 Place;
#ifdef FRAGMENT
// What is left of a place; below 0 it is gone. It goes in small flakes, from the head down.
float Rest()
{
  vec3 flake = floor(Place * 60.0);
  float grain = fract(sin(dot(flake, vec3(12.9898, 78.233, 37.719))) * 43758.5453);
  return 1.0 - clamp(Place.y * 0.3, 0.0, 0.55) + (grain - 1.0) * 0.45 - _DissolveThreshold * 1.05;
}
#endif
#endif
