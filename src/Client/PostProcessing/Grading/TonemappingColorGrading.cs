using Client.PostProcessing.Colors;
using Engine.Rendering;
using Engine.Rendering.Effects;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Engine.UI.Immediate;

namespace Client.PostProcessing.Grading;

/// <summary>Grades the colours in the picture of the camera on its object by lookup tables (LUTs).</summary>
/// <remarks>
/// One table is made of an artist's settings, another one is the game's. A table is a strip of squares, as many as a
/// square is high. Red grows to the right within a square, green upwards, blue from square to square.
/// </remarks>
[ForScripts]
public sealed class TonemappingColorGrading() : StepEffect("Lumivale/ImageEffect_ColorGrading")
{
    private const int Bake = 0, Grade = 1, Tint = 2; // the passes of the shader

    /// <summary>The artist's; write them through <see cref="colorGrading"/>.</summary>
    [NotForScripts]
    public ColorGradingSettings m_ColorGrading = ColorGradingSettings.defaultSettings;

    [NotForScripts]
    public LUTSettings m_Lut = LUTSettings.defaultSettings;

    private Texture2D? _identity, _curves;
    private RenderTexture? _table;
    private bool _isDirty = true;
    private (Texture Table, int Version) _examined; // what the tint was found out from
    private Color? _tint; // what that table multiplies every colour by, if that is all it does

    /// <summary>Reading gives a copy; writing makes the table anew.</summary>
    [NotForScripts]
    public ColorGradingSettings colorGrading { get => m_ColorGrading; set => (m_ColorGrading, _isDirty) = (value, true); }

    /// <summary>Reading gives a copy.</summary>
    [NotForScripts]
    public LUTSettings lut { get => m_Lut; set => m_Lut = value; }

    /// <summary>Grading works in gamma space, never in linear light.</summary>
    [NotForScripts]
    public bool isGammaColorSpace => true;

    [NotForScripts]
    public int lutSize => (int)m_ColorGrading.precision;

    /// <summary>Nothing is drawn for a table that isn't seen.</summary>
    public override bool HasImageEffect => m_ColorGrading.enabled || IsUserTableSeen;

    private bool IsUserTableSeen => m_Lut.enabled && m_Lut.texture.Exists() && m_Lut.contribution > 0f;

    public void SetLUTTexture(Texture? table) => m_Lut.texture = table;

    public void SetLUTEnabel(bool on) => m_Lut.enabled = on;

    /// <summary>How much of the game's table is seen, from 0 to 1.</summary>
    public void SetLUTContribution(float value) => m_Lut.contribution = Scalar.Clamp01(value);

    [NotForScripts]
    public void SetLUTContributionBySelfValue(float difference) => SetLUTContribution(m_Lut.contribution + difference);

    [NotForScripts]
    public float GetLUTContribution() => m_Lut.contribution;

    /// <summary>Makes the table of the settings anew at the next drawing.</summary>
    [NotForScripts]
    public void SetDirty() => _isDirty = true;

    /// <summary>The table of the settings as pixels.</summary>
    [NotForScripts]
    public Texture2D BakeLUT()
    {
        if (_isDirty && Material is { } material)
            MakeTable(material);
        return ReadBack(TakeTable());
    }

    public override void OnEnable()
    {
        if (ImageEffectSupport.CheckSupport(shader, needsDepth: false, needsHalfFloat: false, this))
            _isDirty = true;
        else
            Enabled = false;
    }

    public override void OnGui()
    {
        if (m_ColorGrading is { enabled: true, showDebug: true } && _table.Exists())
            ImmediateGui.DrawTexture(new(0f, 0f, _table.Width, _table.Height), _table);
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        _identity?.DestroyNow();
        _curves?.DestroyNow();
        _table?.DestroyNow();
    }

    protected override int Prepare(RenderTexture? small)
    {
        Material material = Material!;
        bool isUserTableSeen = IsUserTableSeen;
        if (!m_ColorGrading.enabled && TintOf(m_Lut.texture!) is { } tint)
        {
            material.Color = Color.Lerp(Color.White, tint, m_Lut.contribution);
            return Tint;
        }
        material.SetKeyword("ENABLE_COLOR_GRADING", m_ColorGrading.enabled);
        material.SetKeyword("ENABLE_USER_LUT", isUserTableSeen);
        if (m_ColorGrading.enabled)
        {
            if (_isDirty || _table is not { IsCreated: true })
                MakeTable(material);
            material.SetTexture("_InternalLutTex", _table);
            material.SetVector("_InternalLutParams", SizeOf(_table!, 0f));
        }
        if (isUserTableSeen)
        {
            material.SetTexture("_UserLutTex", m_Lut.texture);
            material.SetVector("_UserLutParams", SizeOf(m_Lut.texture!, m_Lut.contribution));
        }
        return Grade;
    }

    private static Vector4 SizeOf(Texture table, float contribution) => new(1f / table.Width, 1f / table.Height, table.Height - 1f, contribution);

    private void MakeTable(Material material)
    {
        BasicsSettings basics = m_ColorGrading.basics;
        Vector3[] channels = m_ColorGrading.channelMixer.channels;
        material.SetVector("_WhiteBalance", new(WhiteBalance(basics.temperatureShift, basics.tint), 0f));
        material.SetColor("_Lift", basics.shadows * (basics.shadowspower * 2f));
        material.SetColor("_Gamma", ShadowsMidtonesHighlights.Weighted(basics.midtones, basics.midtonespower));
        material.SetColor("_Gain", ShadowsMidtonesHighlights.Weighted(basics.highlights, basics.highlightspower));
        material.SetVector("_ContrastGainGamma", new(basics.contrast, basics.gain, 1f / basics.gamma, 0f));
        material.SetFloat("_Vibrance", basics.vibrance);
        material.SetVector("_HSV", new(basics.hue, basics.saturation, basics.value, 0f));
        material.SetVector("_ChannelMixerRed", new(channels[0], 0f));
        material.SetVector("_ChannelMixerGreen", new(channels[1], 0f));
        material.SetVector("_ChannelMixerBlue", new(channels[2], 0f));
        material.SetTexture("_CurveTex", DrawCurves(m_ColorGrading.curves));
        Graphics.Copy(Identity(), TakeTable(), material, Bake);
        _isDirty = false;
    }

    /// <summary>White balance: the factors for the responses of the eye's three cones (LMS) under another light.</summary>
    private static Vector3 WhiteBalance(float temperature, float tint)
    {
        float x = 0.31271f - temperature * (temperature < 0f ? 0.1f : 0.05f);
        float y = 2.87f * x - 3f * x * x - 0.27509508f + tint * 0.05f;
        Vector3 light = new(x / y, 1f, (1f - x - y) / y);
        return new(
            0.949237f / Vector3.Dot(light, new(0.7328f, 0.4296f, -0.1624f)),
            1.03542f / Vector3.Dot(light, new(-0.7036f, 1.6975f, 0.0061f)),
            1.08728f / Vector3.Dot(light, new(0.0030f, 0.0136f, 0.9834f)));
    }

    /// <summary>A pixel for each brightness: what becomes of it in red, green, blue and, as alpha, in all of them.</summary>
    private Texture2D DrawCurves(in CurvesSettings curves)
    {
        const int Steps = 256;
        if (!_curves.Exists())
            _curves = new(Steps, 1, mipmaps: false) { Name = "Curve texture", Wrap = TextureWrap.Clamp };
        for (int i = 0; i < Steps; i++)
        {
            float time = i / (Steps - 1f);
            _curves.SetPixel(i, 0, new Color(curves.red.Evaluate(time), curves.green.Evaluate(time), curves.blue.Evaluate(time), curves.master.Evaluate(time)));
        }
        _curves.Apply();
        return _curves;
    }

    private RenderTexture TakeTable()
    {
        int size = lutSize;
        if (!_table.Exists() || _table.Height != size)
        {
            _table?.DestroyNow();
            _table = new(size * size, size, format: RenderTextureFormat.ARGB32) { Name = "Internal LUT" };
        }
        return _table;
    }

    /// <summary>The neutral LUT, which changes nothing.</summary>
    private Texture2D Identity()
    {
        int size = lutSize;
        if (_identity.Exists() && _identity.Height == size)
            return _identity;
        _identity?.DestroyNow();
        _identity = new(size * size, size, TextureFormat.RGB24, mipmaps: false) { Name = "Identity LUT", Wrap = TextureWrap.Clamp };
        for (int x = 0; x < size * size; x++)
        {
            for (int y = 0; y < size; y++)
                _identity.SetPixel(x, y, new Color(x % size / (size - 1f), y / (size - 1f), x / size / (size - 1f)));
        }
        _identity.Apply();
        return _identity;
    }

    /// <summary>A plain tint is laid over the picture, which costs a fraction of drawing it anew.</summary>
    private Color? TintOf(Texture table)
    {
        if (_examined != (table, table.PictureVersion))
            (_examined, _tint) = ((table, table.PictureVersion), FindTint(table));
        return _tint;
    }

    private static Color? FindTint(Texture table)
    {
        const float Exactness = 1.5f / 255f;
        int size = table.Height;
        if (size < 2 || table.Width != size * size)
            return null;
        Texture2D pixels = ReadBack(table);
        Color32[] entries = pixels.GetPixels();
        pixels.DestroyNow();
        Color tint = entries[^1]; // what becomes of white
        for (int i = 0; i < entries.Length; i++)
        {
            int column = i % table.Width;
            Vector3 color = new Vector3(column % size, i / table.Width, column / size) / (size - 1f);
            Vector3 error = Vector3.Abs(color * new Vector3(tint.R, tint.G, tint.B) - ((Vector4)(Color)entries[i]).AsVector3());
            if (MathF.Max(error.X, MathF.Max(error.Y, error.Z)) > Exactness)
                return null;
        }
        return tint;
    }

    /// <summary>Reads a texture through the graphics device, which may be the only one to have its pixels.</summary>
    private static Texture2D ReadBack(Texture table)
    {
        RenderTexture copy = RenderTexture.GetTemporary(table.Width, table.Height);
        RenderTexture? active = RenderTexture.Active;
        Graphics.Copy(table, copy);
        RenderTexture.Active = copy;
        Texture2D pixels = new(table.Width, table.Height, TextureFormat.RGB24, mipmaps: false);
        pixels.ReadPixels(new(0f, 0f, table.Width, table.Height));
        RenderTexture.Active = active;
        RenderTexture.ReleaseTemporary(copy);
        return pixels;
    }
}
