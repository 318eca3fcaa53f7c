// A clear day: blue above, the colour of the air at the horizon, a sun, and clouds that drift.
#pragma queue 2500
#pragma property _TopColor vector 0.22 0.42 0.74 1
#pragma property _CloudColor vector 1 1 1 1
#pragma property _Clouds float 0.45
#pragma cull Off
#pragma depth-write off

#pragma pass Color
#include "frame"

VARYING vec3 Ray;
#ifdef VERTEX
void main()
{
  vec2 corner = Position.xy * 2.0;
  vec4 far = InverseViewProjection * vec4(corner, 1.0, 1.0);
  Ray = far.xyz / far.w - CameraPosition.xyz;
  gl_Position = vec4(corner, 1.0, 1.0);
}
#else
uniform vec4 _TopColor;
uniform vec4 _CloudColor;
uniform float _Clouds;

float Random(vec2 cell)
{
  vec3 p = fract(cell.xyx * 0.1031);
  p += dot(p, p.yzx + 33.33);
  return fract((p.x + p.y) * p.z);
}

float Noise(vec2 point)
{
  vec2 cell = floor(point), part = point - cell;
  part = part * part * (3.0 - 2.0 * part);
  return mix(
    mix(Random(cell), Random(cell + vec2(1.0, 0.0)), part.x),
    mix(Random(cell + vec2(0.0, 1.0)), Random(cell + vec2(1.0, 1.0)), part.x), part.y);
}

void main()
{
  vec3 ray = normalize(Ray);
  float height = max(ray.y, 0.0);
  vec3 color = mix(FogColor.rgb, _TopColor.rgb, 1.0 - pow(1.0 - height, 4.0));
  float toSun = max(dot(ray, SunDirection.xyz), 0.0);
  float glow = toSun * toSun;
  glow *= glow * glow;
  color += SunColor.rgb * (glow * 0.12 + smoothstep(0.9993, 0.9997, toSun));
  if (ray.y > 0.02)
  {
    vec2 place = ray.xz / (ray.y + 0.12) * 1.6 + Time.x * 0.2;
    float cloud = Noise(place) * 0.55 + Noise(place * 2.3 + 7.0) * 0.3 + Noise(place * 5.1) * 0.15;
    float cover = smoothstep(1.0 - _Clouds, 1.25 - _Clouds, cloud) * smoothstep(0.02, 0.25, ray.y);
    color = mix(color, _CloudColor.rgb * (0.88 + 0.12 * glow), cover * 0.85);
  }
  Result = vec4(color, 1.0);
}
#endif
