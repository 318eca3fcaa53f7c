// The one body of all passes of the depth fog.
#include "cover"
#include "distance"
#ifdef FRAGMENT
uniform float ot_IsSeen; // whether there is a sea
uniform float ot_OceanPosition;

vec4 Cover()
{
  float depth = DistanceAt(Uv), fog = 0.0;
  vec3 way = depth * mix(mix(_FrustumCornersWS[3], _FrustumCornersWS[2], Uv.x), mix(_FrustumCornersWS[0], _FrustumCornersWS[1], Uv.x), Uv.y).xyz;
  // The sea writes no depth, so that light falls through it onto the ground. Fog lies over its surface.
  float toSurface = ot_OceanPosition - _CameraWS.y;
  if (ot_IsSeen > 0.5 && toSurface < 0.0 && way.y < toSurface)
  {
    depth *= toSurface / way.y;
    way *= toSurface / way.y;
  }
#ifdef FOG_DISTANCE
  fog += (_SceneFogMode.y > 0.0 ? length(way) : depth * Planes.y) - Planes.x + _DistanceParams.x;
#endif
#ifdef FOG_HEIGHT
  // Counts the way that lies below the height, and more the deeper it is.
  float depths = max(-_HeightParams.y, 0.0) + max(-_HeightParams.y - way.y, 0.0); // at both ends of the way
  fog += length(way) * clamp(depths / max(abs(way.y), 0.001), 0.0, 1.0) * depths * 0.5 * _HeightParams.w;
#endif
  fog = max(fog, 0.0);
  float clear = _SceneFogMode.x == 1.0 ? fog * _SceneFogParams.z + _SceneFogParams.w
    : _SceneFogMode.x == 2.0 ? exp2(-_SceneFogParams.y * fog)
    : exp2(-_SceneFogParams.x * fog * _SceneFogParams.x * fog);
  return vec4(FogColor.rgb, 1.0 - clamp(clear, 0.0, 1.0));
}
#endif
