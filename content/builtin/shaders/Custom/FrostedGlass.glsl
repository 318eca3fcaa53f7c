// Glass through which one sees the picture that an ImageGrab has taken last, as a blur.
#pragma property _MYGrabTextures texture white
#pragma property _Tint vector 0.93 0.97 0.95 1

#pragma pass Color
#include "mesh"
#ifdef VERTEX
void main()
{
  FindPlacement();
  gl_Position = ViewProjection * vec4(ToWorld(Position), 1.0);
}
#else
void main()
{
  vec2 place = gl_FragCoord.xy / TargetSize.xy, grain = vec2(0.006, 0.01);
  vec3 sum = vec3(0.0);
  for (int x = -1; x <= 1; x++)
    for (int y = -1; y <= 1; y++)
      sum += texture(_MYGrabTextures, place + vec2(x, y) * grain).rgb;
  Result = vec4(sum / 9.0 * _Tint.rgb, 1.0);
}
#endif
