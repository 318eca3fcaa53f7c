using Engine.Rendering.Renderers;

namespace Engine.Rendering.Materials;

/// <summary>A shader with its values: how one kind of surface looks.</summary>
/// <remarks>Values that the shader doesn't know are kept and do nothing.</remarks>
[ForScripts]
public sealed partial class Material : EngineObject
{
    private readonly HashSet<string> _keywords = [];
    private int _renderQueue = Rendering.Materials.RenderQueue.FromShader;
    private ulong? _keywordBits;
    private int _valuesOfKeywords; // the version of the values that the bits were worked out from
    private (Shader? Shader, int Version, int Number) _look;

    public Material(Shader shader)
    {
        Shader = shader;
        Name = shader.Name;
    }

    /// <summary>A copy of another material.</summary>
    public Material(Material source)
    {
        Shader = source.Shader;
        Name = source.Name;
        CopyPropertiesFrom(source);
    }

    public Shader Shader
    {
        get;
        set
        {
            ArgumentNullException.ThrowIfNull(value); // a name that Shader.Find doesn't know would stop every camera
            field = value;
            _keywordBits = null;
        }
    }

    /// <summary>When it is drawn, see <see cref="Rendering.Materials.RenderQueue"/>; -1 gives the shader's own number back.</summary>
    public int RenderQueue
    {
        get => _renderQueue == Rendering.Materials.RenderQueue.FromShader ? Shader.RenderQueue : _renderQueue;
        set => _renderQueue = value;
    }

    public int PassCount => Shader.PassCount;

    /// <summary>The renderer that made this copy for itself; it stays its own when it comes back after another material.</summary>
    internal Renderer? Owner { get; init; }

    /// <summary>For the drawing order: materials that can be drawn at once have the same number.</summary>
    internal int LookNumber
    {
        get
        {
            if (Shader.InstancePropertyId == 0)
                return InstanceId;
            if (_look.Shader != Shader || _look.Version != Properties.Version)
                _look = (Shader, Properties.Version, Properties.NumberWithout(Shader.InstancePropertyId) ^ Shader.InstanceId);
            return _look.Number;
        }
    }

    /// <summary>Which of the shader's keywords are on, one bit each in their order.</summary>
    internal ulong KeywordBits
    {
        get
        {
            if (_keywordBits is not { } bits || (_valuesOfKeywords != Properties.Version && Shader.HasSwitches))
            {
                _keywordBits = bits = BitsOf(_keywords) | Shader.KeywordBits(Properties);
                _valuesOfKeywords = Properties.Version;
            }
            return bits;
        }
    }

    /// <summary>Likewise for a draw that changes some of the values.</summary>
    internal ulong KeywordBitsWith(PropertySet? overrides)
        => overrides is null || !Shader.HasSwitches ? KeywordBits : BitsOf(_keywords) | Shader.KeywordBits(Properties, overrides);

    /// <summary>Whether another material differs at most in what each drawn object brings along.</summary>
    internal bool LooksLike(Material other)
        => this == other || (Shader == other.Shader && Shader.InstancePropertyId != 0 && LookNumber == other.LookNumber && KeywordBits == other.KeywordBits
            && Properties.EqualsWithout(Shader.InstancePropertyId, other.Properties));

    /// <summary>A value for a draw: that of the draw itself goes first, then the material's own, then the global one.</summary>
    internal PropertyValue FindValue(int id, PropertySet? overrides, Vector4 standIn)
    {
        if (overrides is not null && overrides.TryFind(id, out PropertyValue value))
            return value;
        return Properties.TryFind(id, out value) || Shader.Globals.TryFind(id, out value) ? value : new() { Vector = standIn };
    }

    /// <summary>Takes over values, keywords and render queue of another material; the shader stays.</summary>
    public void CopyPropertiesFrom(Material source)
    {
        Properties.CopyFrom(source.Properties);
        _renderQueue = source._renderQueue;
        _keywords.Clear();
        _keywords.UnionWith(source._keywords);
        _keywordBits = null;
    }

    public void EnableKeyword(string keyword) => SetKeyword(keyword, isOn: true);

    public void DisableKeyword(string keyword) => SetKeyword(keyword, isOn: false);

    [NotForScripts]
    public void SetKeyword(string keyword, bool isOn)
    {
        if (isOn ? _keywords.Add(keyword) : _keywords.Remove(keyword))
            _keywordBits = null;
    }

    public bool IsKeywordEnabled(string keyword) => _keywords.Contains(keyword);

    /// <summary>The value of one of the shader's tags; none when it isn't set.</summary>
    public string? GetTag(string tag) => Shader.GetTag(tag);

    private ulong BitsOf(HashSet<string> keywords)
    {
        ulong bits = 0;
        for (int i = 0; i < Shader.Keywords.Count; i++)
        {
            if (keywords.Contains(Shader.Keywords[i]))
                bits |= 1ul << i;
        }
        return bits;
    }
}
