// Shows how far away everything is, from what a depth test has noted: near things light, far ones dark.
#pragma property _Planes vector 2 400 110 0.5625 // the near and far planes of the camera, the distance that is black, and the picture's height over its width

#pragma pass Color
#include "ui"
#ifdef FRAGMENT
uniform sampler2D _DepthBuffer;
void main()
{
  vec2 size = vec2(textureSize(_DepthBuffer, 0));
  float share = min(size.x / size.y * _Planes.w, 1.0); // of a narrow window the middle
  float depth = texture(_DepthBuffer, vec2(Uv.x, 0.5 + (Uv.y - 0.5) * share)).r;
  float distance = _Planes.x * _Planes.y / (_Planes.y - depth * (_Planes.y - _Planes.x));
  float light = 1.0 - clamp(distance / _Planes.z, 0.0, 1.0);
  Result = Cut(vec4(mix(vec3(0.1, 0.16, 0.24), vec3(1.0, 0.94, 0.82), light), VertexColor.a));
}
#endif
