// A clear day: blue above, the colour of the air at the horizon, a sun, and clouds that drift.
#pragma queue 2480
#pragma property _TopColor vector 0.20 0.42 0.76 1
#pragma property _CloudColor vector 1 1 1 1
#pragma property _CloudShade vector 0.70 0.78 0.90 1
#pragma property _Clouds float 0.5
#pragma property _NoiseTex texture noise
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
void main()
{
  vec3 ray = normalize(Ray);
  float height = max(ray.y, 0.0), low = 1.0 - height;
  low *= low;
  vec3 color = mix(_TopColor.rgb, FogColor.rgb, low * low);
  float toSun = max(dot(ray, SunDirection.xyz), 0.0);
  float glow = toSun * toSun;
  glow *= glow * glow;
  color += SunColor.rgb * (glow * 0.10 + smoothstep(0.9991, 0.9996, toSun));

  vec2 place = ray.xz / (height + 0.22) * 0.17 + Time.x * 0.012;
  vec4 spot = texture(_NoiseTex, place);
  float cloud = spot.a;
  float lit = clamp(0.62 - dot(spot.rg - 0.5, SunDirection.xz) * 3.0, 0.0, 1.0);
  float cover = smoothstep(1.02 - _Clouds, 1.17 - _Clouds, cloud) * smoothstep(0.02, 0.22, ray.y);
  color = mix(color, mix(_CloudShade.rgb, _CloudColor.rgb, lit), cover * 0.92);
  Result = vec4(color, 1.0);
}
#endif
