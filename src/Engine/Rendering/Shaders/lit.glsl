// Lights surfaces with sun, sky and lightmaps. Sun and sky are worked out at the vertices: cheap, and smooth on round things.
// What passes on to the pixels is the root of the light, since colours are in gamma space: root(color * color * light) = color * root(light).
// With FACETS whole faces are lit: whatever depends on the normal must be FLAT. With PLAIN_FACETS each has one colour, too.
// Shaders whose meshes have no large triangles define FINE_MESH before they include this: then vertices know the fog, too.
#pragma keywords SHADOWS SOFT_SHADOWS LIGHTMAP LIGHTMAP_DIRECTION FACETS PLAIN_FACETS
// SKY_LIGHT changes what the sky gives to a surface.
#include "mesh"
#include "fog"

#ifndef SKY_LIGHT
#define SKY_LIGHT 1.0
#endif

#ifdef FACETS
#define FLAT flat
#else
#define FLAT
#endif

VARYING vec2 Uv;
#ifdef PLAIN_FACETS
flat
#endif
VARYING vec4 VertexColor;
#ifndef LIGHTMAP
FLAT VARYING vec3 LightRoot;
#ifdef SHADOWS
FLAT VARYING vec3 ShadeRoot; // where the sun doesn't reach
#endif
#endif
#ifdef SHADOWS
VARYING vec3 ShadowPoint;
#ifdef FACETS
FLAT VARYING vec3 ShadowLift;
#endif
#endif
#ifdef LIGHTMAP
VARYING vec2 LightmapUv;
#endif
#ifdef LIGHTMAP_DIRECTION
FLAT VARYING vec3 SurfaceNormal;
#endif
#if defined(FOG) && defined(FINE_MESH)
VARYING float ClearShare;
#endif

#ifdef VERTEX
// Works out the light for a point of a surface.
void LightPoint(vec3 world, vec3 normal)
{
#ifndef LIGHTMAP
  vec3 sun = SunColor.rgb * max(dot(normal, SunDirection.xyz), 0.0), light = AmbientLight.rgb * (SKY_LIGHT * (0.8 + 0.2 * normal.y)) + sun;
  // Tone mapping: compresses bright light, so that colours stay colours in full sun.
  float brightest = max(light.r, max(light.g, light.b)), above = max(brightest - 0.8, 0.0);
  float kept = (brightest - above + above / (1.0 + 2.0 * above)) / max(brightest, 0.001);
  LightRoot = FromLight(light * kept);
#ifdef SHADOWS
  ShadeRoot = FromLight((light - sun * SunDirection.w) * kept);
#endif
#endif
#if defined(FOG) && defined(FINE_MESH)
  ClearShare = ClearAt((ViewProjection * vec4(world, 1.0)).w);
#endif
#ifdef SHADOWS
  vec3 lift = normal * 0.05; // normal offset against shadow acne
#ifdef FACETS
  ShadowPoint = (ShadowMatrix * vec4(world, 1.0)).xyz;
  ShadowLift = mat3(ShadowMatrix) * lift;
#else
  ShadowPoint = (ShadowMatrix * vec4(world + lift, 1.0)).xyz;
#endif
#endif
}

void PlaceLit(vec2 uv)
{
  FindPlacement();
  vec3 world = ToWorld(Position), normal = NormalToWorld(Normal);
  gl_Position = ViewProjection * vec4(world, 1.0);
  Uv = uv;
  VertexColor = Color;
  LightPoint(world, normal);
#ifdef LIGHTMAP
  LightmapUv = TexCoord1 * InstanceLightmap.xy + InstanceLightmap.zw;
#endif
#ifdef LIGHTMAP_DIRECTION
  SurfaceNormal = normal;
#endif
}

// Lets the light of a face carry its one colour, which is a value less for each pixel. Comes after the last change of VertexColor.
void JoinColorAndLight()
{
#if defined(PLAIN_FACETS) && !defined(LIGHTMAP)
  LightRoot *= VertexColor.rgb;
#ifdef SHADOWS
  ShadeRoot *= VertexColor.rgb;
#endif
  VertexColor.rgb = vec3(1.0);
#endif
}
#else

#ifdef SHADOWS
uniform sampler2DShadow _ShadowMap;
#endif
#ifdef LIGHTMAP
uniform sampler2D _Lightmap;
#endif
#ifdef LIGHTMAP_DIRECTION
uniform sampler2D _LightmapDirection;
#endif

#ifdef SHADOWS
// How much of the sun reaches a point: 0 in the shadow, 1 beside it.
float SunShare()
{
#ifdef FACETS
  vec3 point = ShadowPoint + ShadowLift;
#else
  vec3 point = ShadowPoint;
#endif
#ifdef SOFT_SHADOWS
  vec2 near = vec2(0.5, 1.5) * FogAndShadow.z, far = -near;
  float share = 0.25 * (
    texture(_ShadowMap, vec3(point.xy + vec2(near.x, near.y), point.z))
    + texture(_ShadowMap, vec3(point.xy + vec2(near.y, far.x), point.z))
    + texture(_ShadowMap, vec3(point.xy + vec2(far.x, far.y), point.z))
    + texture(_ShadowMap, vec3(point.xy + vec2(far.y, near.x), point.z)));
#else
  float share = textureLod(_ShadowMap, point, 0.0);
#endif
  vec2 edge = abs(point.xy * 2.0 - 1.0);
  return max(share, clamp(max(edge.x, edge.y) * 10.0 - 9.0, 0.0, 1.0));
}
#endif

vec3 LightRootHere()
{
#ifdef LIGHTMAP
  vec3 light = ToLight(texture(_Lightmap, LightmapUv).rgb) * 2.0;
#ifdef LIGHTMAP_DIRECTION
  vec4 from = texture(_LightmapDirection, LightmapUv);
  light *= (dot(SurfaceNormal, from.xyz - 0.5) + 0.5) / max(from.w, 0.02);
#endif
#ifdef SHADOWS
  light *= 1.0 - SunDirection.w * (1.0 - SunShare());
#endif
  return FromLight(light);
#elif defined(SHADOWS)
  return mix(ShadeRoot, LightRoot, SunShare());
#else
  return LightRoot;
#endif
}

vec3 Lit(vec3 color)
{
  vec3 lit = color * LightRootHere();
#if defined(FOG) && defined(FINE_MESH)
  return mix(FogColor.rgb, lit, ClearShare);
#else
  return AddFog(lit);
#endif
}
#endif
