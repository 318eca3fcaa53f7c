// Still water in a basin: shows its surroundings, the more the flatter one looks at it.
#pragma property _ReflectionTex texture white
#pragma property _Depth vector 0.24 0.42 0.46 1

#pragma pass Color
#include "mesh"
VARYING vec3 Sight;
#ifdef VERTEX
void main()
{
  FindPlacement();
  vec3 world = ToWorld(Position);
  gl_Position = ViewProjection * vec4(world, 1.0);
  Sight = world - CameraPosition.xyz;
}
#else
void main()
{
  vec3 sight = normalize(Sight);
  vec2 ripple = vec2(sin(Sight.x * 9.0 + Time.y * 1.3), sin(Sight.z * 11.0 + Time.y)) * 0.003;
  vec3 mirrored = texture(_ReflectionTex, gl_FragCoord.xy / TargetSize.xy + ripple).rgb;
  float share = mix(0.35, 0.95, pow(1.0 - abs(sight.y), 2.0));
  Result = vec4(mix(_Depth.rgb, mirrored, share), 1.0);
}
#endif
