// What every shader knows: the camera, the light, the air.
#include "frame-data"

// Colours are stored in gamma space (2.0); light adds up in linear space, which are their squares.
vec3 ToLight(vec3 color) { return color * color; }
vec3 FromLight(vec3 light) { return sqrt(light); }

#ifdef VERTEX
#define VARYING out
layout(location = 0) in vec3 Position;
layout(location = 1) in vec3 Normal;
layout(location = 2) in vec4 Tangent;
layout(location = 3) in vec4 Color;
layout(location = 4) in vec2 TexCoord;
layout(location = 5) in vec2 TexCoord1;
layout(location = 6) in vec2 TexCoord2;
layout(location = 7) in vec2 TexCoord3;
#else
#define VARYING in
layout(location = 0) out vec4 Result;
#endif
