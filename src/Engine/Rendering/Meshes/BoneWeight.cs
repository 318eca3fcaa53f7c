using System.Runtime.InteropServices;

namespace Engine.Rendering.Meshes;

/// <summary>Up to four bones that move a vertex, and how much each of them counts; the weights add up to 1.</summary>
[StructLayout(LayoutKind.Sequential), NotForScripts]
public record struct BoneWeight(Vector4 Weights, byte Bone0, byte Bone1 = 0, byte Bone2 = 0, byte Bone3 = 0);
