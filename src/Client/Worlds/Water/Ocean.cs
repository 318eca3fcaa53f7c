using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Renderers;
using Engine.Rendering.Views;

namespace Client.Worlds.Water;

/// <summary>A sea that reaches to the horizon: four waves, and three pictures that drift over it.</summary>
/// <remarks>
/// Its mesh is a projected grid: the shader lays it over the water that the camera sees, so near waves get most of it.
/// Angles are in degrees, from x towards z; lengths and speeds in metres and seconds.
/// </remarks>
public sealed partial class Ocean : ScriptComponent
{
    /// <summary>About a corner for each pixel; what a file says may need more memory than there is.</summary>
    private const int FinestMesh = 2000;

    private Vector4 _waveOffsets;
    private Vector4 _directions01 = new(1f, 0f, 1f, 0f), _directions23 = new(1f, 0f, 1f, 0f);
    private Vector4 _waveConstants, _waveSlopes;
    private Vector2 _normalMapOffset0, _normalMapOffset1, _foamMapOffset;
    private float _height, _highestWave;
    private MeshRenderer? _renderer;
    private MeshFilter? _filter;

    public override void OnStart()
    {
        _renderer = GetComponent<MeshRenderer>();
        _filter = GetComponent<MeshFilter>();
        if (_filter is { SharedMesh: null })
            BuildMesh();
    }

    public override void OnEnable() => Camera.CullStarting += LayOut;

    public override void OnDisable()
    {
        Camera.CullStarting -= LayOut;
        Shader.SetGlobalFloat(IsSeen, 0f);
    }

    public override void OnFrame()
    {
        if (_renderer.Exists() && _renderer.SharedMaterial != mat)
            _renderer.SharedMaterial = mat;
        AdvanceWaves(Clock.FrameTime);
        UploadShaderGlobals();
    }

    /// <summary>How high the water stands at a point in this frame.</summary>
    public float GetHeightAt(Vector3 position)
    {
        Vector2 point = OceanHelper.XZ(position);
        Vector4 phases = new(
            Vector2.Dot(OceanHelper.XY(_directions01), point), Vector2.Dot(OceanHelper.ZW(_directions01), point),
            Vector2.Dot(OceanHelper.XY(_directions23), point), Vector2.Dot(OceanHelper.ZW(_directions23), point));
        Vector4 swing = OceanHelper.SinVec4(OceanHelper.MulVec4(phases + _waveOffsets, _waveConstants)) * 0.5f + new Vector4(0.5f);
        return _height + OceanHelper.SumVec4(OceanHelper.MulVec4(waveScales, OceanHelper.PowVec4(swing, waveExponents)));
    }

    private void AdvanceWaves(float seconds)
    {
        _height = Transform.Position.Y;
        _highestWave = OceanHelper.SumVec4(waveScales);
        Vector4 angles = waveAngles + new Vector4(windAngle);
        _directions01 = new(VectorMath.DirectionOf(angles.X), VectorMath.DirectionOf(angles.Y).X, VectorMath.DirectionOf(angles.Y).Y);
        _directions23 = new(VectorMath.DirectionOf(angles.Z), VectorMath.DirectionOf(angles.W).X, VectorMath.DirectionOf(angles.W).Y);
        _waveOffsets = OceanHelper.Wrap(_waveOffsets + waveSpeeds * seconds, waveLengths);
        _waveConstants = OceanHelper.DivVec4(new(MathF.Tau), waveLengths);
        _waveSlopes = 0.5f * waveScales * _waveConstants * waveExponents;
        _normalMapOffset0 = Drift(_normalMapOffset0, normalMapAngle0, normalMapSpeed0 * seconds);
        _normalMapOffset1 = Drift(_normalMapOffset1, normalMapAngle1, normalMapSpeed1 * seconds);
        _foamMapOffset = Drift(_foamMapOffset, foamMapAngle, foamMapSpeed * seconds);
    }

    /// <remarks>Starts anew at 1000: times a scale of three decimals, that is a whole number of textures.</remarks>
    private Vector2 Drift(Vector2 offset, float angle, float distance)
        => VectorMath.Repeat(offset + VectorMath.DirectionOf(windAngle + angle) * distance, 1000f);

    private void UploadShaderGlobals()
    {
        if (!mat.Exists() || !mat.HasProperty("ot_NormalMap0"))
            return;
        Shader.SetGlobalFloat("ot_OceanPosition", _height);
        Shader.SetGlobalVector("ot_WaveScales", waveScales);
        Shader.SetGlobalVector("ot_WaveLengths", waveLengths);
        Shader.SetGlobalVector("ot_WaveExponents", waveExponents);
        Shader.SetGlobalVector("ot_WaveOffsets", _waveOffsets);
        Shader.SetGlobalVector("ot_WaveDirection01", _directions01);
        Shader.SetGlobalVector("ot_WaveDirection23", _directions23);
        Shader.SetGlobalVector("ot_WaveConstants", _waveConstants);
        Shader.SetGlobalVector("ot_WaveDerivativeConstants", _waveSlopes);
        Shift("ot_NormalMap0", ref _normalMapOffset0);
        Shift("ot_NormalMap1", ref _normalMapOffset1);
        Shift("ot_FoamMap", ref _foamMapOffset);

        Vector3 light = sun.Exists() ? -sun.Transform.Forward : Axis.Up;
        Shader.SetGlobalVector("ot_LightDir", new(light, 0f));
        float end = mat.GetFloat(light.Y >= 0f ? "ot_DeepWaterIntensityZenith" : "ot_DeepWaterIntensityDark");
        float intensity = Scalar.LerpClamped(mat.GetFloat("ot_DeepWaterIntensityHorizon"), end, MathF.Abs(light.Y));
        Shader.SetGlobalVector("ot_DeepWaterColor", mat.GetVector("ot_DeepWaterColorUnlit") * intensity);
    }

    private void Shift(string map, ref Vector2 offset)
    {
        Vector2 scale = mat!.GetTextureScale(map);
        offset = new(OceanHelper.Wrap(offset.X, 1f / scale.X), OceanHelper.Wrap(offset.Y, 1f / scale.Y));
        mat.SetTextureOffset(map, OceanHelper.MulVec2(offset, scale));
    }

    /// <summary>Makes the grid: its corners have their share of the screen as x and y.</summary>
    private void BuildMesh()
    {
        if (!_filter.Exists())
            return;
        (int columns, int rows) = (Math.Clamp(meshResolutionX, 1, FinestMesh), Math.Clamp(meshResolutionY, 1, FinestMesh));
        Vector3[] vertices = new Vector3[columns * rows];
        for (int i = 0; i < vertices.Length; i++)
            vertices[i] = new(i / rows / MathF.Max(columns - 1, 1f), i % rows / MathF.Max(rows - 1, 1f), 0f);
        List<int> indices = [];
        for (int column = 0; column < columns - 1; column++)
        {
            for (int row = 0; row < rows - 1; row++)
            {
                int a = column * rows + row, c = a + rows;
                indices.AddRange([a, a + 1, c + 1, a, c + 1, c]);
            }
        }
        if (_filter.SharedMesh is { Name: "Ocean Mesh" } old)
            old.DestroyNow();
        _filter.SharedMesh = new() { Name = "Ocean Mesh", Vertices = vertices, Triangles = [.. indices], Bounds = new(Vector3.Zero, new(meshBoundsSize)) };
    }
}
