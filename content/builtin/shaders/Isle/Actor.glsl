// People and beasts: lit like everything else, and able to flash when hit, to glow at the rim and to dissolve.
// The alpha of a vertex marks the cloth that takes the colour _ColorR.
#pragma tag Reflection Plain
#pragma tag ShadowPro Solid
#pragma property _MainColor vector 1 1 1 1
#pragma property _ColorR vector 1 1 1 1
#pragma property _Hit float 0
#pragma property _FresnelPower float 3
#pragma property _FresnelColor vector 0 0 0 1
#pragma property _Alphabias float 0
#pragma property _DissolveThreshold float 0

#pragma pass Color
#include "lit"
VARYING vec3 Place;
VARYING vec3 WorldPoint;
VARYING vec3 WorldNormal;
#ifdef VERTEX
void main()
{
  PlaceLit(TexCoord);
  Place = Position;
  WorldPoint = ToWorld(Position);
  WorldNormal = NormalToWorld(Normal);
}
#else
uniform vec4 _MainColor;
uniform vec4 _ColorR;
uniform float _Hit;
uniform float _FresnelPower;
uniform vec4 _FresnelColor;
uniform float _DissolveThreshold;

// 0 to 1, in small patches.
float Patch(vec3 point)
{
  vec3 cell = floor(point * 60.0);
  return fract(sin(dot(cell, vec3(12.9898, 78.233, 37.719))) * 43758.5453) * 0.5 + 0.5 * fract(point.y * 1.7 + sin(point.x * 23.0 + point.z * 17.0) * 0.15);
}

void main()
{
  float rest = Patch(Place) - _DissolveThreshold;
  if (_DissolveThreshold > 0.0 && rest < 0.0)
    discard;
  vec3 color = VertexColor.rgb * mix(vec3(1.0), _ColorR.rgb, VertexColor.a) * _MainColor.rgb;
  float rim = pow(1.0 - clamp(dot(normalize(WorldNormal), normalize(CameraPosition.xyz - WorldPoint)), 0.0, 1.0), max(_FresnelPower, 0.01));
  vec3 lit = Lit(color) + _FresnelColor.rgb * rim * min(_Hit, 1.0);
  lit = mix(lit, vec3(1.0), clamp((_Hit - 1.0) * 0.7, 0.0, 0.85));
  if (_DissolveThreshold > 0.0)
    lit = mix(vec3(1.0, 0.72, 0.35), lit, clamp(rest * 12.0, 0.0, 1.0));
  Result = vec4(lit, 1.0);
}
#endif

#pragma pass Depth
#include "depth"
