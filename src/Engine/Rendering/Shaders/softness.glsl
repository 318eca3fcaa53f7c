// A Gaussian over nine texels in one direction: each bilinear sample between two of them fetches both.
#if !defined(SOFTNESS) && defined(FRAGMENT)
#define SOFTNESS
vec4 Soften(sampler2D picture, vec2 place, vec2 direction)
{
  vec2 texel = direction / vec2(textureSize(picture, 0));
  return texture(picture, place) * 0.2270
    + (texture(picture, place + texel * 1.3846) + texture(picture, place - texel * 1.3846)) * 0.3162
    + (texture(picture, place + texel * 3.2308) + texture(picture, place - texel * 3.2308)) * 0.0703;
}
#endif
