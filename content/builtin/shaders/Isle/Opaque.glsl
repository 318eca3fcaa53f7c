// Everything whose colours are those of its vertices. Looking up a white texture would cost a tenth of a frame in software.
#pragma tag Reflection Plain
#pragma tag ShadowPro Opaque
#pragma property _Lanterns vector 0 0 0 0

#pragma pass Color
#define FINE_MESH
#include "lit"
#ifdef VERTEX
// The alpha of a vertex says how much of their light arrives there.
void LightByLanterns()
{
#ifndef LIGHTMAP
  vec3 light = _Lanterns.rgb * Color.a;
  LightRoot = FromLight(ToLight(LightRoot) + light);
#ifdef SHADOWS
  ShadeRoot = FromLight(ToLight(ShadeRoot) + light);
#endif
#endif
}

void main()
{
  PlaceLit(TexCoord);
  LightByLanterns();
  JoinColorAndLight();
}
#else
void main() { Result = vec4(Lit(VertexColor.rgb), 1.0); }
#endif

#pragma pass Depth
#include "depth"
