// After-images: a breath of colour, strongest at the rim. The alpha of _MainColor fades them.
#pragma queue 3000
#pragma blend SourceAlpha OneMinusSourceAlpha
#pragma property _MainColor vector 0.6 0.85 1 1
#pragma property _FresnelPower float 1.5

#pragma pass Fill
#pragma color-mask 0
#pragma depth-offset 1
#include "depth"

#pragma pass Color
#include "mesh"
VARYING vec4 Tint;
#ifdef VERTEX
void main()
{
  FindPlacement();
  vec3 world = ToWorld(Position);
  gl_Position = ViewProjection * vec4(world, 1.0);
  float rim = 1.0 - clamp(dot(NormalToWorld(Normal), normalize(CameraPosition.xyz - world)), 0.0, 1.0);
  Tint = vec4(_MainColor.rgb, _MainColor.a * (0.2 + 0.7 * pow(rim, max(_FresnelPower, 0.01))));
}
#else
void main() { Result = Tint; }
#endif
