// What every shader knows: the camera, the light, the air. The fields and their order are those of FrameData.
layout(std140) uniform Frame
{
  mat4 ViewProjection;
  mat4 View;
  mat4 InverseViewProjection;
  mat4 ShadowMatrix;
  vec4 CameraPosition;
  vec4 Planes;
  vec4 TargetSize;
  vec4 Time;
  vec4 AmbientLight;
  vec4 SunDirection;
  vec4 SunColor;
  vec4 FogColor;
  vec4 FogFactors;
  vec4 FogAndShadow;
};

// Colours are stored so that steps look even; light adds up in the squares of that.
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
