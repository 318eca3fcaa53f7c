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
  return max(smoothstep(0.55, 1.5, aside), smoothstep(0.86, 0.98, along)) * smoothstep(_Room * 0.5, _Room, length(way));
}

void OpenUp(vec3 place)
{
  if (_Player.w > 0.0)
  {
    vec2 cell = mod(gl_FragCoord.xy, 4.0);
    float grain = fract(dot(floor(cell), vec2(0.25, 0.5625)) + 0.03);
    if (grain >= ShareOf(place))
      discard;
  }
}
#endif
