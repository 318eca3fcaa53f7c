// A sea whose grid lies where the camera sees water. The shore map says how deep it is around the island.
#pragma property ot_NormalMap0 texture noise
#pragma property ot_NormalMap1 texture noise
#pragma property ot_FoamMap texture noise
#pragma property ot_DeepWaterColorUnlit vector 0.23 0.54 0.59 1
#pragma property ot_DeepWaterIntensityZenith float 1
#pragma property ot_DeepWaterIntensityHorizon float 0.8
#pragma property ot_DeepWaterIntensityDark float 0.3
#pragma property _Shallows vector 0.49 0.77 0.72 1
#pragma property _Foam vector 1 1 1 1
#pragma property _Shore texture black // red: how shallow it is, green: how near the beach
#pragma property _ShoreSize float 128
#pragma property _LandRadius float 0 // metres of land around the middle of the world, which hide the water

#pragma pass Color
#pragma clip-planes 1
#define FINE_MESH
#include "lit"
#include "Ocean/waves"
// Both change so little from corner to corner of the grid that they need no work at each pixel.
VARYING vec3 ToCamera;
VARYING vec3 ToGlint; // a normal like this throws the sun into the camera
#ifdef VERTEX
uniform vec4 ot_ViewCorner0;
uniform vec4 ot_ViewCorner1;
uniform vec4 ot_ViewCorner2;
uniform vec4 ot_ViewCorner3;
uniform mat4 ot_InvView;

// A corner over its distance ahead: between such corners the grid is even on the screen.
vec4 OverDepth(vec4 corner) { return vec4(corner.xyz, 1.0) / max(-corner.z, 0.001); }

// Where a corner of the grid lies on the still water.
vec3 WaterAt(vec2 place)
{
  vec4 near = mix(OverDepth(ot_ViewCorner0), OverDepth(ot_ViewCorner1), place.x);
  vec4 far = mix(OverDepth(ot_ViewCorner3), OverDepth(ot_ViewCorner2), place.x);
  vec4 seen = mix(near, far, place.y);
  return (ot_InvView * vec4(seen.xyz / seen.w, 1.0)).xyz;
}

void main()
{
  vec3 world = WaterAt(Position.xy);
  // Cuts off what the land hides: where its edge is farther away than the next corner.
  gl_ClipDistance[0] = distance(world, WaterAt(Position.xy + 0.03)) - (_LandRadius - length(world.xz));
  world.y += WaveAt(world.xz);
  ToCamera = normalize(CameraPosition.xyz - world);
  ToGlint = normalize(ToCamera + SunDirection.xyz);
  Uv = world.xz;
  VertexColor = vec4(1.0);
  LightPoint(world, vec3(0.0, 1.0, 0.0));
#ifdef LIGHTMAP
  LightmapUv = vec2(0.0);
#endif
#ifdef LIGHTMAP_DIRECTION
  SurfaceNormal = vec3(0.0, 1.0, 0.0);
#endif
  gl_Position = ViewProjection * vec4(world, 1.0);
#ifdef SHADOWS
  ShadowPoint = (ShadowMatrix * vec4(world + vec3(0.0, 0.15, 0.0), 1.0)).xyz; // clear of the beach just below
#endif
}
#else
uniform vec4 ot_NormalMap0_Tiling;
uniform vec4 ot_NormalMap1_Tiling;
uniform vec4 ot_FoamMap_Tiling;
uniform vec4 ot_DeepWaterColor;

void main()
{
  vec4 wave0 = texture(ot_NormalMap0, Uv * ot_NormalMap0_Tiling.xy + ot_NormalMap0_Tiling.zw);
  vec4 wave1 = texture(ot_NormalMap1, Uv * ot_NormalMap1_Tiling.xy + ot_NormalMap1_Tiling.zw);
  vec2 shore = textureLod(_Shore, clamp(Uv / _ShoreSize + 0.5, 0.005, 0.995), 0.0).rg;
  vec3 normal = normalize(vec3((wave0.xy + wave1.xy - 1.0) * 0.35, 1.0).xzy);
  float mirror = 1.0 - max(dot(ToCamera, normal), 0.0);
  mirror *= mirror;
  vec3 color = mix(ot_DeepWaterColor.rgb, _Shallows.rgb, shore.r) * (0.90 + wave0.a * 0.13 + wave1.a * 0.065);
  color = mix(color, FogColor.rgb, mirror * mirror * 0.65);

  float patch = textureLod(ot_FoamMap, Uv * ot_FoamMap_Tiling.xy + ot_FoamMap_Tiling.zw, 0.0).a;
  float swash = shore.g + 0.10 * sin(Time.y * 0.8 + (Uv.x + Uv.y) * 0.12) + (patch - 0.5) * 0.45;
  float beach = clamp(swash * 10.0 - 7.2, 0.0, 0.8), line = clamp(0.45 - abs(swash - 0.53) * 8.0, 0.0, 0.35);
  color = mix(color, _Foam.rgb, beach + line);

  float glint = max(dot(normal, ToGlint), 0.0);
  glint *= glint; glint *= glint; glint *= glint; glint *= glint; glint *= glint; glint *= glint; glint *= glint;
  color += SunColor.rgb * glint * 0.6;
  Result = vec4(Lit(color), 1.0);
}
#endif
