// How high the waves of the sea stand above its level at a place in the world.
#ifdef VERTEX
uniform vec4 ot_WaveScales;
uniform vec4 ot_WaveExponents;
uniform vec4 ot_WaveOffsets;
uniform vec4 ot_WaveDirection01;
uniform vec4 ot_WaveDirection23;
uniform vec4 ot_WaveConstants;

float WaveAt(vec2 place)
{
  vec4 way = vec4(dot(ot_WaveDirection01.xy, place), dot(ot_WaveDirection01.zw, place), dot(ot_WaveDirection23.xy, place), dot(ot_WaveDirection23.zw, place));
  vec4 swing = 0.5 + 0.5 * sin((way + ot_WaveOffsets) * ot_WaveConstants);
  return dot(ot_WaveScales, pow(swing, ot_WaveExponents));
}
#endif
