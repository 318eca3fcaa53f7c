// Looks up in a table what becomes of each colour of a picture.
#pragma property _MainTex texture black
#pragma property _UserLutTex texture white
#pragma property _UserLutParams vector 0 0 0 0
#pragma property _Color vector 1 1 1 1

#pragma pass Grade
#include "effect"
#ifdef FRAGMENT
uniform sampler2D _MainTex;
uniform sampler2D _UserLutTex;
uniform vec4 _UserLutParams; // one pixel across and up, the number of the last square, and how much of the table is seen

vec3 Look(vec3 color, float square)
{
  vec2 place = vec2((color.r * _UserLutParams.z + 0.5) * _UserLutParams.x + square * _UserLutParams.y, (color.g * _UserLutParams.z + 0.5) * _UserLutParams.y);
  return textureLod(_UserLutTex, place, 0.0).rgb; // neighbours on the screen may lie far apart in the table
}

void main()
{
  vec4 color = texture(_MainTex, Uv);
  vec3 point = clamp(color.rgb, 0.0, 1.0);
  float blue = point.b * _UserLutParams.z, low = floor(blue);
  vec3 graded = mix(Look(point, low), Look(point, min(low + 1.0, _UserLutParams.z)), blue - low);
  Result = vec4(mix(color.rgb, graded, _UserLutParams.w), color.a);
}
#endif

// For tables that only weaken red, green and blue: multiplies what is there already.
#pragma pass Tint
#pragma blend Zero SourceColor
#include "effect"
#ifdef FRAGMENT
uniform vec4 _Color;
void main() { Result = _Color; }
#endif
