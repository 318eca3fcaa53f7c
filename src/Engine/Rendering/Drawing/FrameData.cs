using System.Runtime.InteropServices;

namespace Engine.Rendering.Drawing;

/// <summary>What all draws of a camera have in common.</summary>
/// <remarks>Shaders get the uniform block "Frame" with the same fields, see <see cref="FrameBlock"/>.</remarks>
[StructLayout(LayoutKind.Sequential)]
public struct FrameData
{
    public Matrix4x4 ViewProjection;
    public Matrix4x4 View;
    public Matrix4x4 InverseViewProjection;

    /// <summary>From the world into the shadow map.</summary>
    public Matrix4x4 ShadowMatrix;

    /// <summary>Place of the camera; w is 1, and 0 for shadow maps, which are kept for some frames: what sways stands still in them.</summary>
    public Vector4 CameraPosition;

    /// <summary>Near plane, far plane, and what turns a depth value into a distance.</summary>
    public Vector4 Planes;

    /// <summary>Width and height of the target in pixels, and one by each.</summary>
    public Vector4 TargetSize;

    /// <summary>Seconds of game time: a twentieth, once, twice, three times.</summary>
    public Vector4 Time;

    public Vector4 AmbientLight;

    /// <summary>Towards the sun; w is how dark its shadows are.</summary>
    public Vector4 SunDirection;

    public Vector4 SunColor;
    public Vector4 FogColor;

    /// <summary>What the fog shader function multiplies distances with.</summary>
    public Vector4 FogFactors;

    /// <summary>Fog's constant part; the distance up to which shadows are drawn; the size of a shadow pixel.</summary>
    public Vector4 FogAndShadow;
}
