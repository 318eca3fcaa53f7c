using System.Reflection;
using System.Text;
using Engine.Assets;
using Engine.Rendering.Drawing;
using Engine.Rendering.Textures;

namespace Engine.Rendering.Materials;

/// <summary>How surfaces are drawn: a program for the graphics device, the properties it reads and its passes.</summary>
/// <remarks>
/// Shaders are files below "shaders", found by their path without extension. Those of the engine and of the game's code are
/// part of their assemblies; the built-in resources add more and may replace them.
/// </remarks>
[ForScripts]
public sealed class Shader : EngineObject
{
    private const string Fallback = "Engine/Error";

    /// <summary>The keywords of <see cref="ShaderFeatures"/>, in the order of their bits: "SOFT_SHADOWS" for SoftShadows.</summary>
    private static readonly string[] FeatureNames = Array.ConvertAll(Enum.GetNames<ShaderFeatures>()[1..^1], KeywordOf); // without None and All

    private static readonly Lock NamesLock = new();
    private static readonly Dictionary<string, int> Ids = [];
    private static readonly List<string> Names = [""]; // 0 stands for "no property"
    private static readonly Dictionary<string, Shader?> Found = new(StringComparer.OrdinalIgnoreCase);

    private readonly ShaderFile _file;
    private readonly ulong[] _featureBits;
    private readonly (ulong Bit, ShaderProperty Property)[] _switches;
    private readonly ulong _preparedKeywords;
    private readonly Dictionary<(ulong Keywords, bool IsDepthOnly), ulong> _prepared = []; // which of them have been drawn beside others
    private readonly HashSet<ulong> _withoutShadows = []; // the keywords that have been drawn with
    private bool? _isSupported; // none: nobody has asked yet

    private Shader(string name, ShaderFile file)
    {
        Name = name;
        _file = file;
        List<int> depthPasses = [], colorPasses = [];
        for (int pass = 0; pass < file.Passes.Count; pass++)
            (file.Passes[pass].IsDepthOnly ? depthPasses : colorPasses).Add(pass);
        (DepthPasses, ColorPasses) = ([.. depthPasses], [.. colorPasses]);
        _featureBits = Array.ConvertAll(FeatureNames, BitOf);
        _switches = [.. file.Switches.ConvertAll(one => (BitOf(one.Keyword), FindProperty(one.PropertyId)
            ?? throw new InvalidDataException($"{name}: the switch {one.Keyword} needs the property {NameOfProperty(one.PropertyId)}")))];
        _preparedKeywords = BitsOf(file.Prepared);
        PassKeywords = [.. file.Passes.ConvertAll(pass => BitOf(pass.Keyword))];
        UsedKeywords = [.. file.Passes.ConvertAll(pass => BitsOf(file.Keywords.FindAll(pass.Source.Contains)))];
    }

    /// <summary>Where materials of this shader stand in the drawing order, see <see cref="Rendering.Materials.RenderQueue"/>.</summary>
    public int RenderQueue => _file.Queue;

    public IReadOnlyList<ShaderProperty> Properties => _file.Properties;

    public int PassCount => _file.Passes.Count;

    /// <summary>The property that each drawn object brings along, so that materials which differ only in it are drawn at once; 0: none.</summary>
    internal int InstancePropertyId => _file.InstancePropertyId;

    /// <summary>Whether the graphics device can draw with it.</summary>
    public bool IsSupported => _isSupported ??= Graphics.Device.Supports(this);

    /// <summary>Values for every material that doesn't set them itself, in the running scene.</summary>
    internal static PropertySet Globals => Now.Globals;

    private static State Now => World.Current.System<State>();

    internal IReadOnlyList<ShaderPass> Passes => _file.Passes;

    /// <summary>The passes that make up the picture.</summary>
    internal int[] ColorPasses { get; }

    /// <summary>The passes named "Depth": they fill the shadow map and the depth texture.</summary>
    internal int[] DepthPasses { get; }

    /// <summary>For each pass the bit of the keyword that must be on for it to be drawn; 0: always.</summary>
    internal ulong[] PassKeywords { get; }

    /// <summary>For each pass the bits of the keywords that its program knows; others make no difference to it.</summary>
    internal ulong[] UsedKeywords { get; }

    /// <summary>Whether the values of a material switch keywords on and off.</summary>
    internal bool HasSwitches => _switches.Length > 0;

    /// <summary>The words that switch parts of the program on and off.</summary>
    internal IReadOnlyList<string> Keywords => _file.Keywords;

    /// <summary>File names by the number that the compiler's messages give.</summary>
    internal IReadOnlyList<string> Files => _file.Files;

    /// <summary>The shader of a path such as "Engine/Lit"; none when missing or damaged (logged).</summary>
    public static Shader? Find(string name)
    {
        lock (Found) // models are read on other threads
        {
            if (!Found.TryGetValue(name, out Shader? shader) || (shader is not null && !shader.Exists()))
                Found[name] = shader = ReadText(name) is { } text ? FromSource(name, text) : null;
            return shader;
        }
    }

    /// <summary>Makes a shader from text; none when it is damaged (logged).</summary>
    public static Shader? FromSource(string name, string text)
    {
        try
        {
            return new(name, ShaderFile.Read(name, text, ReadText));
        }
        catch (InvalidDataException error)
        {
            Log.Error($"the shader is damaged: {error.Message}");
            return null;
        }
    }

    /// <summary>The number that stands for a property name in this run; faster than the name.</summary>
    public static int PropertyToId(string name)
    {
        lock (NamesLock) // materials may be read on other threads
        {
            if (!Ids.TryGetValue(name, out int id))
            {
                Ids.Add(name, id = Names.Count);
                Names.Add(name);
            }
            return id;
        }
    }

    public static string NameOfProperty(int id)
    {
        lock (NamesLock)
            return Names[id];
    }

    public static void SetGlobalFloat(string name, float value) => Globals.SetFloat(PropertyToId(name), value);

    public static void SetGlobalVector(string name, Vector4 value) => Globals.SetVector(PropertyToId(name), value);

    public static void SetGlobalMatrix(string name, Matrix4x4 value) => Globals.SetMatrix(PropertyToId(name), value);

    public static void SetGlobalTexture(string name, Texture? value) => Globals.SetTexture(PropertyToId(name), value);

    public static float GetGlobalFloat(string name) => Globals.GetFloat(PropertyToId(name));

    public static Vector4 GetGlobalVector(string name) => Globals.GetVector(PropertyToId(name));

    public static Matrix4x4 GetGlobalMatrix(string name) => Globals.GetMatrix(PropertyToId(name));

    public static Texture? GetGlobalTexture(string name) => Globals.GetTexture(PropertyToId(name));

    /// <summary>The value of a tag, by which replacement shaders choose what they draw; none when it isn't set.</summary>
    public string? GetTag(string tag) => _file.Tags.GetValueOrDefault(tag);

    /// <summary>Whether something in the last picture was drawn as it will look only later, so that its shader is there by then.</summary>
    internal static bool IsPreparing => Now.LastPreparation >= Clock.FrameCount - 1;

    /// <summary>What stands in for a shader that is missing.</summary>
    internal static Shader FindOrError(string name)
        => Find(name) ?? Find(Fallback) ?? throw new InvalidOperationException("the engine's own shaders are missing");

    /// <summary>The bits of those features that this shader has keywords for.</summary>
    internal ulong KeywordBits(ShaderFeatures features)
    {
        ulong bits = 0;
        for (int i = 0; i < _featureBits.Length; i++)
        {
            if (((int)features >> i & 1) != 0)
                bits |= _featureBits[i];
        }
        return bits;
    }

    /// <summary>The bits of the keywords that a material's values switch on.</summary>
    /// <param name="overrides">Values that go before them.</param>
    internal ulong KeywordBits(PropertySet values, PropertySet? overrides = null)
    {
        ulong bits = 0;
        foreach ((ulong bit, ShaderProperty property) in _switches)
        {
            PropertyValue value = default;
            bool isSet = overrides?.TryFind(property.Id, out value) == true || values.TryFind(property.Id, out value);
            if (property.Kind == PropertyKind.Texture ? value.Object is not null : (isSet ? value.Vector : property.DefaultVector).AsVector3() != Vector3.Zero)
                bits |= bit;
        }
        return bits;
    }

    /// <summary>
    /// One of the words that will come on suddenly, to be drawn with now. It changes nothing while its properties are 0, but
    /// takes the graphics card a while the first time. At most one a frame; 0 when all have been seen beside these keywords.
    /// </summary>
    internal ulong NextToPrepare(ulong keywords, bool isDepthOnly)
    {
        if (_preparedKeywords == 0 || (keywords & _preparedKeywords) != 0 || Now.LastPreparation == Clock.FrameCount)
            return 0;
        if (!_prepared.TryGetValue((keywords, isDepthOnly), out ulong done))
        {
            foreach (int pass in isDepthOnly ? DepthPasses : ColorPasses)
                done |= UsedKeywords[pass] | PassKeywords[pass];
            done = ~done; // the others make no difference
        }
        ulong left = _preparedKeywords & ~done;
        if (Now.Preparation == (this, keywords, isDepthOnly, LowestBit(left)) && !Graphics.IsBehind) // it was seen in the last frame
            left &= left - 1;
        _prepared[(keywords, isDepthOnly)] = ~left;
        if (left == 0)
            return 0;
        Now.Preparation = (this, keywords, isDepthOnly, LowestBit(left));
        Now.LastPreparation = Clock.FrameCount;
        return LowestBit(left);
    }

    /// <summary>
    /// Keywords without those for shadows, for when there are none to be seen: that looks the same and is quicker. It holds only for
    /// what was drawn so before, as in a game that starts without shadows, since others would halt the game to be compiled.
    /// </summary>
    /// <param name="mayBeNew">Whether other cores compile them.</param>
    internal ulong LeaveOutShadows(ulong keywords, bool mayBeNew)
    {
        ulong others = keywords & ~KeywordBits(ShaderFeatures.Shadows | ShaderFeatures.SoftShadows);
        if (others == keywords || mayBeNew)
            _withoutShadows.Add(others);
        return _withoutShadows.Contains(others) ? others : keywords;
    }

    internal ShaderProperty? FindProperty(int id)
    {
        foreach (ShaderProperty property in _file.Properties)
        {
            if (property.Id == id)
                return property;
        }
        return null;
    }

    private static string KeywordOf(string feature)
    {
        StringBuilder keyword = new();
        foreach (char letter in feature)
        {
            if (char.IsUpper(letter) && keyword.Length > 0)
                keyword.Append('_');
            keyword.Append(char.ToUpperInvariant(letter));
        }
        return keyword.ToString();
    }

    private ulong BitOf(string keyword) => _file.Keywords.IndexOf(keyword) is >= 0 and int index ? 1ul << index : 0;

    private ulong BitsOf(List<string> keywords)
    {
        ulong bits = 0;
        foreach (string keyword in keywords)
            bits |= BitOf(keyword);
        return bits;
    }

    private static string? ReadText(string name)
    {
        if (name == FrameBlock.FileName)
            return FrameBlock.Source;
        if (BuiltInResources.ReadFile($"shaders/{name}.glsl") is { } content)
            return Encoding.UTF8.GetString(content.Span);
        foreach (Assembly assembly in ComponentTypes.Assemblies)
        {
            using Stream? stream = assembly.GetManifestResourceStream($"shaders/{name}.glsl");
            if (stream is not null)
                return new StreamReader(stream).ReadToEnd();
        }
        return null;
    }

    private static ulong LowestBit(ulong bits) => bits & (~bits + 1);

    private sealed class State : SceneState
    {
        public readonly PropertySet Globals = new();
        public int LastPreparation = -2; // a frame
        public (Shader, ulong Keywords, bool IsDepthOnly, ulong Word) Preparation; // of that frame
    }
}
