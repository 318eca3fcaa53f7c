// Lets the player be seen: what hides him from the camera, or is right before it, opens up.
#ifdef FRAGMENT
uniform vec4 _Player; // the point that the camera looks at; w is 0 while there is none
uniform float _Room;  // metres around the camera that stay free

// How much is left of a place: less near the line of sight, and none of it before the player.
float ShareOf(vec3 place)
{
  vec3 sight = _Player.xyz - CameraPosition.xyz;
  vec3 way = place - CameraPosition.xyz;
  float along = dot(way, sight) / dot(sight, sight);
  float aside = length(way - sight * along);
  return max(smoothstep(0.85, 1.05, aside), smoothstep(0.9, 0.96, along)) * smoothstep(_Room * 0.8, _Room, length(way));
}

void OpenUp(vec3 place)
{
  if (_Player.w > 0.0)
  {
    float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715)))); // no two neighbours are alike
    if (grain >= ShareOf(place))
      discard;
  }
}
#endif
