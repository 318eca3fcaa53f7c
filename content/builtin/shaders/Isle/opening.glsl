// Lets the player be seen: what hides him from the camera, or is right before it, opens up.
#ifdef FRAGMENT
uniform vec4 _Player; // his pixel on the screen, how far away he is, and how wide a pixel is at one metre: 0 while he needn't be seen
uniform float _Room;  // metres around the camera that stay free

void OpenUp()
{
  if (_Player.w > 0.0)
  {
    float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715)))); // no two neighbours are alike
    float ahead = 1.0 / gl_FragCoord.w;
    vec2 aside = (gl_FragCoord.xy - _Player.xy) * _Player.w; // for each metre ahead
    float spread = dot(aside, aside), distance = ahead * (1.0 + 0.4 * spread);
    float beside = spread * ahead * ahead * 2.6 - 1.9, behind = ahead * (16.0 / _Player.z) - 14.5, away = distance * (5.0 / _Room) - 4.0;
    if (min(max(beside, behind), away) <= grain)
      discard;
  }
}
#endif
