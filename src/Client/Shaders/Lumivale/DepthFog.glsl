// Hides what is far away or low in fog.
#pragma property _FrustumCornersWS matrix
#pragma property _CameraWS vector 0 0 0 0
#pragma property _HeightParams vector 0 0 0 0
#pragma property _DistanceParams vector 0 0 0 0
#pragma property _SceneFogParams vector 0 0 0 0
#pragma property _SceneFogMode vector 0 0 0 0

#pragma pass Both
#define FOG_DISTANCE
#define FOG_HEIGHT
#include "Lumivale/depth-fog"

#pragma pass Distance
#define FOG_DISTANCE
#include "Lumivale/depth-fog"

#pragma pass Height
#define FOG_HEIGHT
#include "Lumivale/depth-fog"
