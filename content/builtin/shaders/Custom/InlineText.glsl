// Text with small pictures in it: a second texture coordinate names the first square of a picture in the atlas, whose
// movement goes on to the right.
#pragma property _MainTex texture white
#pragma property _EmojiTex texture black
#pragma property _Frames float 1
#pragma property _FramesPerSecond float 8

#pragma pass Color
#include "ui"
#ifdef FRAGMENT
void main()
{
  vec2 emoji = Uv2 + vec2(mod(floor(Time.y * _FramesPerSecond), _Frames) / _Frames, 0.0);
  Result = Cut((Uv2.x > 0.0 ? texture(_EmojiTex, emoji) : texture(_MainTex, Uv)) * VertexColor);
}
#endif
