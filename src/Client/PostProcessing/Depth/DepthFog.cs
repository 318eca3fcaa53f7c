using Engine.Rendering;
using Engine.Rendering.Effects;
using Engine.Rendering.Lighting;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;

namespace Client.PostProcessing.Depth;

/// <summary>Lays the scene's fog over what is far away, and over what lies low. The camera must make a depth texture.</summary>
public sealed class DepthFog() : StepEffect("Lumivale/DepthFog")
{
    private const int Both = 0, DistanceOnly = 1, HeightOnly = 2; // the passes of the shader

    public bool distanceFog = true;

    /// <summary>Measures distances around the camera, not straight ahead of it.</summary>
    public bool useRadialDistance;

    public bool heightFog = true;

    /// <summary>Below which height the fog lies, in the world.</summary>
    public float height = 1f;

    public float heightDensity = 2f;

    /// <summary>Where the fog begins.</summary>
    public float startDistance;

    private Camera? _camera;

    public override bool HasImageEffect => (distanceFog || heightFog) && _camera is { HasDepthTexture: true };

    public override void OnCreate()
    {
        _camera = GetComponent<Camera>();
        Enabled = false;
    }

    protected override int Prepare(RenderTexture? small)
    {
        Material material = Material!;
        Vector3 position = _camera!.Transform.Position;
        float above = position.Y - height;
        material.SetMatrix("_FrustumCornersWS", FarCorners(_camera, position));
        material.SetVector("_CameraWS", new(position, 0f));
        material.SetVector("_HeightParams", new(height, above, above <= 0f ? 1f : 0f, heightDensity * 0.5f));
        material.SetVector("_DistanceParams", new(-MathF.Max(startDistance, 0f), 0f, 0f, 0f));
        material.SetVector("_SceneFogParams", SceneFog());
        material.SetVector("_SceneFogMode", new((float)RenderSettings.FogMode, useRadialDistance ? 1f : 0f, 0f, 0f));
        return !heightFog ? DistanceOnly : !distanceFog ? HeightOnly : Both;
    }

    /// <summary>The ways from the camera to the corners of what it sees: top left, top right, bottom right, bottom left.</summary>
    private static Matrix4x4 FarCorners(Camera camera, Vector3 position)
    {
        Vector3[] corners = camera.FrustumCorners(camera.FarPlane); // from the lower left one, clockwise
        return FromRows(corners[1] - position, corners[2] - position, corners[3] - position, corners[0] - position);
    }

    private static Matrix4x4 FromRows(Vector3 a, Vector3 b, Vector3 c, Vector3 d)
        => new(a.X, a.Y, a.Z, 0f, b.X, b.Y, b.Z, 0f, c.X, c.Y, c.Z, 0f, d.X, d.Y, d.Z, 0f);

    private static Vector4 SceneFog()
    {
        bool isLinear = RenderSettings.FogMode == FogMode.Linear;
        float length = RenderSettings.FogEnd - RenderSettings.FogStart, slope = isLinear && MathF.Abs(length) > 0.0001f ? 1f / length : 0f;
        return new(RenderSettings.FogDensity * 1.2011224f, RenderSettings.FogDensity * 1.442695f, -slope, RenderSettings.FogEnd * slope);
    }
}
