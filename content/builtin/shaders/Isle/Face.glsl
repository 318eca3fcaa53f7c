// Eyes and mouths, drawn on the skin below them. The sheet has its pictures side by side; _Tile says which one shows.
#pragma queue 2460
#pragma property _MainTex texture white
#pragma property _Tile float 0
#pragma property _Tiles float 1
#pragma property _Hit float 0
#pragma property _DissolveThreshold float 0
#pragma blend SourceAlpha OneMinusSourceAlpha
#pragma depth-write off

#pragma pass Color
#include "lit"
#ifdef VERTEX
uniform float _Tile;
uniform float _Tiles;
void main() { PlaceLit(vec2((TexCoord.x + floor(_Tile + 0.5)) / _Tiles, TexCoord.y)); }
#else
uniform sampler2D _MainTex;
uniform float _Hit;
uniform float _DissolveThreshold;
void main()
{
  vec4 color = texture(_MainTex, Uv);
  vec3 lit = mix(Lit(color.rgb), vec3(1.0), clamp((_Hit - 1.0) * 0.7, 0.0, 0.85));
  Result = vec4(lit, color.a * clamp(1.0 - _DissolveThreshold * 2.5, 0.0, 1.0));
}
#endif
