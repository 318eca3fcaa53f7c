// Hides what is far away or low in fog.
#pragma property _FrustumCornersWS matrix // from the camera to its far corners: top left, top right, bottom right, bottom left
#pragma property _CameraWS vector 0 0 0 0
#pragma property _HeightParams vector 0 0 0 0 // height of the fog, of the camera above it, whether that is below, half of the density
#pragma property _DistanceParams vector 0 0 0 0 // minus the distance at which fog begins
#pragma property _SceneFogParams vector 0 0 0 0 // density for both exponential kinds, slope and start of the linear one
#pragma property _SceneFogMode vector 0 0 0 0 // 1 linear, 2 exponential, 3 exponential squared; whether distances are measured around the camera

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
