// Puts the vertices of a mesh into the world.
#pragma keywords BONES
#include "frame"

#ifdef VERTEX
layout(location = 10) in vec4 InstanceX;
layout(location = 11) in vec4 InstanceY;
layout(location = 12) in vec4 InstanceZ;
layout(location = 13) in vec4 InstanceLightmap;

#ifdef BONES
layout(location = 8) in vec4 BoneWeights;
layout(location = 9) in uvec4 BoneNumbers;

layout(std140) uniform Bones
{
  vec4 BoneRows[3 * 256];
};

vec4 BoneRow(uint row)
{
  return BoneRows[BoneNumbers.x * 3u + row] * BoneWeights.x + BoneRows[BoneNumbers.y * 3u + row] * BoneWeights.y
    + BoneRows[BoneNumbers.z * 3u + row] * BoneWeights.z + BoneRows[BoneNumbers.w * 3u + row] * BoneWeights.w;
}
#endif

vec4 RowX, RowY, RowZ;

void FindPlacement()
{
#ifdef BONES
  RowX = BoneRow(0u);
  RowY = BoneRow(1u);
  RowZ = BoneRow(2u);
#else
  RowX = InstanceX;
  RowY = InstanceY;
  RowZ = InstanceZ;
#endif
}

vec3 ToWorld(vec3 position)
{
  vec4 point = vec4(position, 1.0);
  return vec3(dot(RowX, point), dot(RowY, point), dot(RowZ, point));
}

// The normal matrix: keeps normals at a right angle to surfaces that are scaled unevenly, and outside on mirrored ones.
vec3 NormalToWorld(vec3 normal)
{
  vec3 acrossX = cross(RowY.xyz, RowZ.xyz);
  vec3 turned = normalize(vec3(
    dot(acrossX, normal),
    dot(cross(RowZ.xyz, RowX.xyz), normal),
    dot(cross(RowX.xyz, RowY.xyz), normal)));
  return dot(RowX.xyz, acrossX) < 0.0 ? -turned : turned;
}
#endif
