// A picture of which only a part of the screen is seen, given in pixels.
#pragma queue 3001
#pragma property _MainTex texture white
#pragma property _Color vector 1 1 1 1
#pragma property _MinX float 0
#pragma property _MinY float 0
#pragma property _MaxX float 0
#pragma property _MaxY float 0
#pragma blend SourceAlpha OneMinusSourceAlpha
#pragma depth-write off
#pragma cull Off

#pragma pass Color
#include "unlit"
#ifdef FRAGMENT
void main()
{
  if (gl_FragCoord.x < _MinX || gl_FragCoord.y < _MinY || gl_FragCoord.x > _MaxX || gl_FragCoord.y > _MaxY)
    discard;
  Result = texture(_MainTex, Uv) * VertexColor;
}
#endif
