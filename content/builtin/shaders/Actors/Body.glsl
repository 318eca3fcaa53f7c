// People and beasts. A colour that dyes cloth, _ColorR, takes hold where the alpha of the vertices says so.
// The properties that begin in lower case or speak of rim, gloss and glow are those that material clips play with.
#pragma queue 2490
#pragma tag Reflection Plain
#pragma tag ShadowPro Opaque
#pragma blend SourceAlpha OneMinusSourceAlpha
#pragma switch TEXTURE _MainTex
#pragma switch SHINE _colAmbient2 _colMtlSpecular _colAniso _RimColor _SelfIlluminateColor
#pragma property _MainTex texture white
#pragma property _Color vector 1 1 1 1
#pragma property _ColorR vector 1 1 1 1
#pragma property _colDiffuse vector 1 1 1 1
#pragma property _colDiffuseFactor vector 1 1 1 1
#pragma property _fDiffusePower float 1
#pragma property _colAmbient2 vector 0 0 0 1
#pragma property _colMtlSpecular vector 0 0 0 1
#pragma property _SpecularMultiple float 1
#pragma property _Roughness float 0.5
#pragma property _colAniso vector 0 0 0 1
#pragma property _AnisoMultiple float 1
#pragma property _RimColor vector 0 0 0 1
#pragma property _RimDiffuse float 1
#pragma property _RimSpecular float 0
#pragma property _SelfIlluminateColor vector 0 0 0 1
#pragma property _SelfIlluminated float 1

// Fills the depth first, so that a faded body doesn't show its own inside.
#pragma pass Fill FADED
#pragma color-mask 0
#pragma depth-offset 1
#include "Actors/depth"

#pragma pass Color
#include "Actors/actor"
#ifdef VERTEX
uniform vec4 _MainTex_Tiling;
#ifdef SHINE
// Light that comes on top of sun and sky.
vec3 Glow()
{
  vec3 normal = NormalToWorld(Normal), toCamera = normalize(CameraPosition.xyz - ToWorld(Position));
  vec3 halfWay = normalize(toCamera + SunDirection.xyz);
  float rim = 1.0 - clamp(dot(normal, toCamera), 0.0, 1.0), wide = rim * rim, narrow = wide * wide;
  float gloss = pow(max(dot(normal, halfWay), 0.0), exp2(9.0 - 8.0 * clamp(_Roughness, 0.0, 1.0)));
  float band = 1.0 - abs(dot(normalize(RowY.xyz), halfWay)); // across hair that hangs down
  return _SelfIlluminateColor.rgb * _SelfIlluminated + _RimColor.rgb * (wide * _RimDiffuse + narrow * _RimSpecular)
    + _colMtlSpecular.rgb * (gloss * _SpecularMultiple) + _colAniso.rgb * (pow(band, 16.0) * _AnisoMultiple) + _colAmbient2.rgb * VertexColor.rgb;
}
#endif

void main()
{
  PlaceActor(
    TexCoord * _MainTex_Tiling.xy + _MainTex_Tiling.zw,
    mix(vec3(1.0), _ColorR.rgb, Color.a) * _Color.rgb * _colDiffuse.rgb * _colDiffuseFactor.rgb * _fDiffusePower);
#ifdef SHINE
  Shine += Glow();
#endif
}
#else
void main()
{
#ifdef TEXTURE
  Result = Finish(VertexColor.rgb * texture(_MainTex, Uv).rgb, 1.0);
#else
  Result = Finish(VertexColor.rgb, 1.0);
#endif
}
#endif

#pragma pass Depth
#include "Actors/depth"
