// Eyes and mouths, drawn on the skin below them. The sheet has its pictures side by side; _Tile says which one shows.
#pragma queue 2495
#pragma property _MainTex texture white
#pragma property _Tile float 0
#pragma property _Tiles float 1
#pragma blend SourceAlpha OneMinusSourceAlpha
#pragma depth-write off

#pragma pass Color
#include "Actors/actor"
#ifdef VERTEX
void main() { PlaceActor(vec2((TexCoord.x + floor(_Tile + 0.5)) / _Tiles, TexCoord.y), vec3(1.0)); }
#else
void main()
{
  vec4 color = texture(_MainTex, Uv);
  Result = Finish(color.rgb * VertexColor.rgb, color.a);
}
#endif
