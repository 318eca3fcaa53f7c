#pragma keywords FOG

#ifdef FRAGMENT
// Needs "frame".
vec3 AddFog(vec3 color)
{
#ifdef FOG
  float distance = 1.0 / gl_FragCoord.w;
  float clear = exp2(-distance * (FogFactors.x + FogFactors.y * distance)) * FogFactors.z + FogFactors.w * distance + FogAndShadow.x;
  return mix(FogColor.rgb, color, clamp(clear, 0.0, 1.0));
#else
  return color;
#endif
}
#endif
