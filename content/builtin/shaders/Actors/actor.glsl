// What all surfaces of actors share: tint, flash, rim, fading and dissolving.
#pragma switch SHINE _Hit
#pragma switch FADED _Alphabias
#pragma prepare SHINE FADED DISSOLVE
#pragma property _MainColor vector 1 1 1 1
#pragma property _Hit float 0
#pragma property _FresnelPower float 2
#pragma property _FresnelColor vector 1 0.9 0.7 1
#pragma property _Alphabias float 0
#define FINE_MESH
#define SKY_LIGHT vec3(1.55, 1.3, 1.2) // faces in the shade stay warm
#include "lit"
#include "Actors/dissolve"
#include "Ocean/waves"

#ifdef SHINE
FLAT VARYING vec3 Shine;
#endif
VARYING float Dryness; // 0 at the surface of the sea, where legs show through; opaque from 1 on, some centimetres above, and below -1

#ifdef VERTEX
uniform float ot_IsSeen;
uniform float ot_OceanPosition;

// Who stands above the water is opaque down to his soles, however low the beach.
float DrynessAt(vec3 world)
{
  if (ot_IsSeen < 0.5)
    return 1.0;
  float surface = ot_OceanPosition + WaveAt(world.xz), depth = surface - RowY.w;
  return (world.y - surface) / clamp(depth, 0.001, 0.12);
}

void PlaceActor(vec2 uv, vec3 tint)
{
  PlaceLit(uv);
  VertexColor = vec4(Color.rgb * tint * _MainColor.rgb, clamp(_MainColor.a + _Alphabias, 0.0, 1.0));
  Dryness = DrynessAt(ToWorld(Position));
#ifdef SHINE
  float rim = 1.0 - clamp(dot(NormalToWorld(Normal), normalize(CameraPosition.xyz - ToWorld(Position))), 0.0, 1.0);
  Shine = _FresnelColor.rgb * (pow(rim, max(_FresnelPower, 0.01)) * clamp(_Hit, 0.0, 1.0));
#endif
#ifdef DISSOLVE
  Place = Position;
#endif
}
#else
vec4 Finish(vec3 color, float alpha)
{
  vec3 lit = Lit(color);
#ifdef SHINE
  lit = mix(lit, _MainColor.rgb, clamp(_Hit - 1.0, 0.0, 1.0) * 0.6) + Shine; // 1: only the rim, 2: all of it
#endif
#ifdef DISSOLVE
  float rest = Rest();
  if (rest < 0.0)
    discard;
  lit = mix(vec3(1.0, 0.72, 0.35), lit, clamp(rest * 14.0 + step(_DissolveThreshold, 0.0), 0.0, 1.0));
#endif
  return vec4(lit, alpha * VertexColor.a * min(abs(Dryness), 1.0));
}
#endif
