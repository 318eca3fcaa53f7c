// The radial blur of a picture towards a point. Its settings: the way to go (1: all the way to the point), the number of steps,
// how sharp the middle stays and how dark the edges get.
#if !defined(ZOOM) && defined(FRAGMENT)
#define ZOOM
vec4 Pull(sampler2D picture, vec2 place, vec2 center, vec4 settings)
{
  int steps = int(settings.y);
  vec2 way = (center - place) * settings.x / float(steps);
  vec4 sum = vec4(0.0);
  for (int i = 0; i < steps; i++)
    sum += texture(picture, place + way * float(i));
  return sum / float(steps);
}

// How much of the blurred picture is seen at a place, and how bright it is.
vec2 PulledPart(vec2 place, vec2 center, vec4 settings)
{
  float distance = length(place - center) * 1.414, clearing = clamp(settings.z * 0.35, -0.7, 0.7);
  float strength = min(abs(settings.x) * 20.0, 1.0) * smoothstep(0.05, 0.3, distance); // comes softly; the middle hardly moves
  float bright = 1.0 - clamp(settings.w * abs(settings.x) * 2.0 * distance * distance, 0.0, 1.0);
  return vec2(smoothstep(clearing, clearing + 0.5, distance) * strength, bright);
}
#endif
