#pragma keywords FOG

// How much of something shows through the air between. Needs "frame".
float ClearAt(float distance)
{
  float clear = exp2(-distance * (FogFactors.x + FogFactors.y * distance)) * FogFactors.z + FogFactors.w * distance + FogAndShadow.x;
  return clamp(clear, 0.0, 1.0);
}

#ifdef FRAGMENT
vec3 AddFog(vec3 color)
{
#ifdef FOG
  return mix(FogColor.rgb, color, ClearAt(1.0 / gl_FragCoord.w));
#else
  return color;
#endif
}
#endif
