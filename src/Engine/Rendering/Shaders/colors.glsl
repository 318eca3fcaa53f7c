// Helpers for changing colours.
#if !defined(COLORS) && defined(FRAGMENT)
#define COLORS
float Luminance(vec3 color) { return dot(color, vec3(0.299, 0.587, 0.114)); }

// Hue, saturation and value, each from 0 to 1.
vec3 ToHsv(vec3 color)
{
  float most = max(color.r, max(color.g, color.b)), range = most - min(color.r, min(color.g, color.b));
  if (range < 0.00001)
    return vec3(0.0, 0.0, most);
  float hue = color.r == most ? (color.g - color.b) / range
    : color.g == most ? 2.0 + (color.b - color.r) / range
    : 4.0 + (color.r - color.g) / range;
  return vec3(fract(hue / 6.0), range / most, most);
}

vec3 FromHsv(vec3 hsv)
{
  vec3 pure = clamp(abs(fract(hsv.x + vec3(0.0, 2.0, 1.0) / 3.0) * 6.0 - 3.0) - 1.0, 0.0, 1.0);
  return hsv.z * mix(vec3(1.0), pure, hsv.y);
}

vec3 LookUpSquare(sampler2D table, vec3 size, vec3 color, float square)
{
  vec2 place = vec2((color.r * size.z + 0.5) * size.x + square * size.y, (color.g * size.z + 0.5) * size.y);
  return textureLod(table, place, 0.0).rgb; // neighbours on the screen may lie far apart in the table
}

// Looks a colour up in a LUT. Its size: one pixel across and up, and the number of the last square.
vec3 LookUp(sampler2D table, vec3 size, vec3 color)
{
  color = clamp(color, 0.0, 1.0);
  float blue = color.b * size.z, low = floor(blue);
  return mix(LookUpSquare(table, size, color, low), LookUpSquare(table, size, color, min(low + 1.0, size.z)), blue - low);
}
#endif
