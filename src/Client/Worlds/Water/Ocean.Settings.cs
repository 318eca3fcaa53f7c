using Engine.Rendering.Lighting;
using Engine.Rendering.Materials;

namespace Client.Worlds.Water;

/// <remarks>The fields are what a scene sets; the properties keep values within their limits.</remarks>
public sealed partial class Ocean
{
    public Material? mat;
    public Light? sun;

    /// <summary>Turns all waves and pictures.</summary>
    public float windAngle;

    public Vector4 waveAngles = new(0f, 17f, 0f, 0f);
    public Vector4 waveSpeeds = new(1f, 3f, 0f, 0f);

    /// <summary>How high each wave is.</summary>
    public Vector4 waveScales = new(0.5f, 2f, 0f, 0f);

    public Vector4 waveLengths = new(8f, 30f, 10f, 10f);

    /// <summary>1: round waves; more makes their tops sharper.</summary>
    public Vector4 waveExponents = new(1f, 4f, 1f, 1f);

    public float normalMapAngle0, normalMapAngle1 = 36f, normalMapSpeed0 = 0.5f, normalMapSpeed1 = 0.3f;
    public float foamMapAngle = 180f, foamMapSpeed = 0.05f;
    public int meshResolutionX = 200, meshResolutionY = 150;

    /// <summary>The side of the cube that must be in view for the sea to be drawn.</summary>
    public float meshBoundsSize = 10000f;

    /// <summary>Other cameras show the grid where the main camera needs it.</summary>
    public bool mainCameraOnly;

    /// <summary>For the view of a scene editor, as is the next one.</summary>
    public bool sceneCameraFixFarPlane = true;
    public float sceneCameraFarPlane = 1000f;

    public float WaveAngle0 { get => waveAngles.X; set => waveAngles.X = ClampAngle(value); }
    public float WaveAngle1 { get => waveAngles.Y; set => waveAngles.Y = ClampAngle(value); }
    public float WaveAngle2 { get => waveAngles.Z; set => waveAngles.Z = ClampAngle(value); }
    public float WaveAngle3 { get => waveAngles.W; set => waveAngles.W = ClampAngle(value); }
    public float WaveSpeed0 { get => waveSpeeds.X; set => waveSpeeds.X = AtLeast(0f, value); }
    public float WaveSpeed1 { get => waveSpeeds.Y; set => waveSpeeds.Y = AtLeast(0f, value); }
    public float WaveSpeed2 { get => waveSpeeds.Z; set => waveSpeeds.Z = AtLeast(0f, value); }
    public float WaveSpeed3 { get => waveSpeeds.W; set => waveSpeeds.W = AtLeast(0f, value); }
    public float WaveScale0 { get => waveScales.X; set => waveScales.X = AtLeast(0f, value); }
    public float WaveScale1 { get => waveScales.Y; set => waveScales.Y = AtLeast(0f, value); }
    public float WaveScale2 { get => waveScales.Z; set => waveScales.Z = AtLeast(0f, value); }
    public float WaveScale3 { get => waveScales.W; set => waveScales.W = AtLeast(0f, value); }
    public float WaveLength0 { get => waveLengths.X; set => waveLengths.X = AtLeast(float.Epsilon, value); }
    public float WaveLength1 { get => waveLengths.Y; set => waveLengths.Y = AtLeast(float.Epsilon, value); }
    public float WaveLength2 { get => waveLengths.Z; set => waveLengths.Z = AtLeast(float.Epsilon, value); }
    public float WaveLength3 { get => waveLengths.W; set => waveLengths.W = AtLeast(float.Epsilon, value); }
    public float WaveSharpness0 { get => waveExponents.X; set => waveExponents.X = AtLeast(1f, value); }
    public float WaveSharpness1 { get => waveExponents.Y; set => waveExponents.Y = AtLeast(1f, value); }
    public float WaveSharpness2 { get => waveExponents.Z; set => waveExponents.Z = AtLeast(1f, value); }
    public float WaveSharpness3 { get => waveExponents.W; set => waveExponents.W = AtLeast(1f, value); }
    public float WindAngle { get => windAngle; set => windAngle = ClampAngle(value); }
    public float NormalMapAngle0 { get => normalMapAngle0; set => normalMapAngle0 = ClampAngle(value); }
    public float NormalMapAngle1 { get => normalMapAngle1; set => normalMapAngle1 = ClampAngle(value); }
    public float NormalMapSpeed0 { get => normalMapSpeed0; set => normalMapSpeed0 = AtLeast(0f, value); }
    public float NormalMapSpeed1 { get => normalMapSpeed1; set => normalMapSpeed1 = AtLeast(0f, value); }
    public float FoamMapAngle { get => foamMapAngle; set => foamMapAngle = ClampAngle(value); }
    public float FoamMapSpeed { get => foamMapSpeed; set => foamMapSpeed = AtLeast(0f, value); }
    public int ScreenSpaceMeshResolutionX { get => meshResolutionX; set => ChangeMesh(ref meshResolutionX, Math.Max(value, 1)); }
    public int ScreenSpaceMeshResolutionY { get => meshResolutionY; set => ChangeMesh(ref meshResolutionY, Math.Max(value, 1)); }
    public float ScreenSpaceMeshBoundsSize { get => meshBoundsSize; set => ChangeMesh(ref meshBoundsSize, AtLeast(0f, value)); }
    public bool MainCameraOnly { get => mainCameraOnly; set => mainCameraOnly = value; }
    public bool SceneCameraFixFarPlane { get => sceneCameraFixFarPlane; set => sceneCameraFixFarPlane = value; }
    public float SceneCameraFarPlane { get => sceneCameraFarPlane; set => sceneCameraFarPlane = AtLeast(0f, value); }
    public Material? OceanMaterial { get => mat; set => mat = value; }
    public Light? SunLight { get => sun; set => sun = value; }

    private static float ClampAngle(float value) => Math.Clamp(value, 0f, 360f);

    private static float AtLeast(float least, float value) => MathF.Max(least, value);

    private void ChangeMesh<T>(ref T setting, T value)
    {
        if (EqualityComparer<T>.Default.Equals(setting, value))
            return;
        setting = value;
        BuildMesh();
    }
}
