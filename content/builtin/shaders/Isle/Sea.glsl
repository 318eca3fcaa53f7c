// Water coloured by its depth, with foam where the alpha of the vertices says that the shore is near.
#pragma property _Foam vector 1 1 1 1

#pragma pass Color
#include "lit"
VARYING vec3 Place;
#ifdef VERTEX
void main()
{
  PlaceLit(TexCoord);
  vec3 world = ToWorld(Position);
  world.y += 0.05 * sin(world.x * 0.35 + Time.y * 0.9) + 0.05 * sin(world.z * 0.28 - Time.y * 0.7);
  Place = world;
  gl_Position = ViewProjection * vec4(world, 1.0);
#ifdef SHADOWS
  ShadowPoint = (ShadowMatrix * vec4(world + vec3(0.0, 0.15, 0.0), 1.0)).xyz; // clear of the beach just below
#endif
}
#else
uniform vec4 _Foam;

float Random(vec2 cell)
{
  vec3 p = fract(cell.xyx * 0.1031);
  p += dot(p, p.yzx + 33.33);
  return fract((p.x + p.y) * p.z);
}

float Ripple(vec2 point)
{
  vec2 cell = floor(point), part = point - cell;
  part = part * part * (3.0 - 2.0 * part);
  return mix(
    mix(Random(cell), Random(cell + vec2(1.0, 0.0)), part.x),
    mix(Random(cell + vec2(0.0, 1.0)), Random(cell + vec2(1.0, 1.0)), part.x), part.y);
}

void main()
{
  vec2 place = Place.xz;
  float ripple = Ripple(place * 0.55 + vec2(Time.y * 0.25, -Time.y * 0.17)) + Ripple(place * 1.3 - vec2(Time.y * 0.31, Time.y * 0.22)) * 0.5;
  vec3 toCamera = normalize(CameraPosition.xyz - Place);
  vec3 normal = normalize(vec3(ripple * 0.22 - 0.16, 1.0, ripple * 0.16 - 0.12));
  float mirror = pow(1.0 - max(dot(toCamera, normal), 0.0), 4.0);
  vec3 color = mix(VertexColor.rgb * (0.93 + ripple * 0.09), FogColor.rgb, mirror * 0.65);

  float wave = VertexColor.a + 0.10 * sin(Time.y * 0.8 + (place.x + place.y) * 0.12) + (ripple - 0.75) * 0.22;
  float foam = smoothstep(0.72, 0.80, wave) * 0.8 + smoothstep(0.46, 0.52, wave) * (1.0 - smoothstep(0.54, 0.60, wave)) * 0.35;
  color = mix(color, _Foam.rgb, foam);

  vec3 halfWay = normalize(toCamera + SunDirection.xyz);
  float glint = pow(max(dot(normal, halfWay), 0.0), 240.0);
  color += SunColor.rgb * glint * 0.6;
  Result = vec4(Lit(color), 1.0);
}
#endif
