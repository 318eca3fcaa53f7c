// The nets of light that the sun throws through waves onto what lies below them. The camera must make a depth texture.
#pragma property _MainTex texture black
#pragma property ot_Pattern0 texture noise
#pragma property ot_Pattern1 texture noise
#pragma property _Height float 0 // of the water
#pragma property _Reach float 5 // metres down to where the light gets
#pragma property _Strength float 0.2

#pragma pass
#include "effect"
#ifdef FRAGMENT
uniform sampler2D _CameraDepthTexture;
uniform vec4 ot_Pattern0_Tiling;
uniform vec4 ot_Pattern1_Tiling;
uniform mat4 ot_InvViewProj;
uniform vec4 ot_ViewSpaceUpDir;
uniform float ot_ZenithScalar; // 1 while the sun is right above, 0 at night

void main()
{
  vec4 color = texture(_MainTex, Uv);
  vec4 place = ot_InvViewProj * vec4(vec3(Uv, textureLod(_CameraDepthTexture, Uv, 0.0).r) * 2.0 - 1.0, 1.0);
  vec3 world = place.xyz / place.w, seen = (View * vec4(world, 1.0)).xyz;
  float flatness = abs(dot(normalize(cross(dFdx(seen), dFdy(seen))), ot_ViewSpaceUpDir.xyz));
  float depth = _Height - world.y, lit = smoothstep(0.0, 0.3, depth) * clamp(1.0 - depth / _Reach, 0.0, 1.0) * flatness;
  float first = textureLod(ot_Pattern0, world.xz * ot_Pattern0_Tiling.xy + ot_Pattern0_Tiling.zw, 0.0).a;
  float second = textureLod(ot_Pattern1, world.xz * ot_Pattern1_Tiling.xy + ot_Pattern1_Tiling.zw, 0.0).a;
  float net = max(1.0 - abs(first - second) * 3.5, 0.0); // bright where both waves are equally high
  Result = vec4(color.rgb + net * net * lit * ot_ZenithScalar * _Strength, color.a);
}
#endif
