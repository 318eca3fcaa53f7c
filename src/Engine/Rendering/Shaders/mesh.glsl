// Puts the vertices of a mesh into the world.
#pragma keywords BONES UNEVEN_BONES
#include "frame"

#ifdef VERTEX
layout(location = 10) in vec4 InstanceX;
layout(location = 11) in vec4 InstanceY;
layout(location = 12) in vec4 InstanceZ;
layout(location = 13) in vec4 InstanceLightmap;

#ifdef BONES
layout(location = 8) in vec4 BoneWeights;
layout(location = 9) in uvec4 BoneNumbers;

uniform samplerBuffer BoneRows; // three for each bone

vec4 BoneRow(int row)
{
  ivec4 rows = (int(InstanceX.x) + ivec4(BoneNumbers)) * 3 + row;
  return texelFetch(BoneRows, rows.x) * BoneWeights.x + texelFetch(BoneRows, rows.y) * BoneWeights.y
    + texelFetch(BoneRows, rows.z) * BoneWeights.z + texelFetch(BoneRows, rows.w) * BoneWeights.w;
}
#endif

vec4 RowX, RowY, RowZ;

void FindPlacement()
{
#ifdef BONES
  RowX = BoneRow(0);
  RowY = BoneRow(1);
  RowZ = BoneRow(2);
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
#if defined(BONES) && !defined(UNEVEN_BONES) // fewer steps for people, who have thousands of vertices
  return normalize(vec3(dot(RowX.xyz, normal), dot(RowY.xyz, normal), dot(RowZ.xyz, normal)));
#else
  vec3 acrossX = cross(RowY.xyz, RowZ.xyz);
  vec3 turned = normalize(vec3(
    dot(acrossX, normal),
    dot(cross(RowZ.xyz, RowX.xyz), normal),
    dot(cross(RowX.xyz, RowY.xyz), normal)));
  return dot(RowX.xyz, acrossX) < 0.0 ? -turned : turned;
#endif
}
#endif
