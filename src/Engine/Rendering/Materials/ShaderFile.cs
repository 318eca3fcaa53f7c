using System.Text;

namespace Engine.Rendering.Materials;

/// <summary>Reads a shader: GLSL whose "#pragma" lines say which properties, keywords and passes there are.</summary>
/// <remarks>
/// What stands before the first "#pragma pass" belongs to every pass. Source files are numbered for the compiler, so
/// that its messages can be traced back to a file and line.
/// </remarks>
internal sealed class ShaderFile
{
    private readonly List<string> _files = [];
    private readonly StringBuilder _common = new();
    private readonly Func<string, string?> _readFile;
    private StringBuilder _target;
    private PassState _commonState = new();
    private PassState? _passState;
    private string _passName = "", _passKeyword = "";

    private ShaderFile(Func<string, string?> readFile)
    {
        _readFile = readFile;
        _target = _common;
    }

    public int Queue { get; private set; } = RenderQueue.Geometry;

    public List<ShaderProperty> Properties { get; } = [];

    public List<string> Keywords { get; } = [];

    /// <summary>Keywords that are on while a property isn't 0 or has a texture.</summary>
    public List<(string Keyword, int PropertyId)> Switches { get; } = [];

    /// <summary>Those of them that come on in the middle of the game.</summary>
    public List<string> Prepared { get; } = [];

    /// <summary>The property that vertices know for each instance; 0: none.</summary>
    public int InstancePropertyId { get; private set; }

    public Dictionary<string, string> Tags { get; } = [];

    public List<ShaderPass> Passes { get; } = [];

    /// <summary>File names by the number that the compiler's messages give.</summary>
    public IReadOnlyList<string> Files => _files;

    /// <param name="name">Stands in messages.</param>
    /// <param name="readFile">Gives the text of an included file; none when missing.</param>
    /// <exception cref="InvalidDataException">A "#pragma" line is wrong or an included file is missing.</exception>
    public static ShaderFile Read(string name, string text, Func<string, string?> readFile)
    {
        ShaderFile file = new(readFile);
        file.AddText(name, text, depth: 0);
        file.EndPass();
        return file;
    }

    private void AddText(string name, string text, int depth)
    {
        if (depth > 8)
            throw new InvalidDataException($"{name}: files include each other in a circle");
        if (!Ascii.IsValid(text)) // GLSL 3.3 knows no other letters, not even in comments
            text = Encoding.ASCII.GetString(Encoding.ASCII.GetBytes(text));
        int number = _files.Count, line = 0;
        _files.Add(name);
        _target.Append($"#line 1 {number}\n");
        foreach (string row in text.ReplaceLineEndings("\n").Split('\n')) // EnumerateLines can't be compiled ahead, which takes longer than the file
        {
            line++;
            ReadOnlySpan<char> trimmed = row.AsSpan().Trim();
            if (trimmed.StartsWith("#include"))
            {
                string included = trimmed["#include".Length..].Trim().Trim('"').ToString();
                string content = _readFile(included)
                    ?? throw new InvalidDataException($"{name}({line}): the included file \"{included}\" is missing");
                AddText(included, content, depth + 1);
                _target.Append($"#line {line + 1} {number}\n");
            }
            else if (trimmed.StartsWith("#pragma"))
            {
                string[] words = trimmed.ToString().Split("//")[0].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)[1..];
                try
                {
                    ReadPragma(words);
                }
                catch (Exception error) when (error is ArgumentException or FormatException or IndexOutOfRangeException or OverflowException)
                {
                    throw new InvalidDataException($"{name}({line}): \"{trimmed}\" isn't understood", error);
                }
                _target.Append(words is ["pass", ..] ? $"#line {line + 1} {number}\n" : "\n");
            }
            else
                _target.Append(row).Append('\n');
        }
    }

    private void ReadPragma(string[] words)
    {
        PassState state = _passState ?? _commonState;
        switch (words[0])
        {
            case "pass":
                EndPass();
                _passName = words.Length > 1 ? words[1] : "";
                _passKeyword = words.Length > 2 ? words[2] : "";
                _passState = _commonState.Copy();
                _target = new();
                break;
            case "queue":
                Queue = int.Parse(words[1]);
                break;
            case "tag":
                Tags[words[1]] = words[2];
                break;
            case "keywords":
                Keywords.AddRange(words.Skip(1).Except(Keywords));
                break;
            case "switch":
                foreach (string name in words[2..])
                    AddSwitch(words[1], Shader.PropertyToId(name));
                Keywords.AddRange(words[1..2].Except(Keywords));
                break;
            case "prepare":
                Prepared.AddRange(words.Skip(1).Except(Prepared));
                break;
            case "instance":
                InstancePropertyId = Shader.PropertyToId(words[1]);
                break;
            case "property":
                ShaderProperty property = ReadProperty(words);
                property.Prepare();
                if (!Properties.Exists(known => known.Id == property.Id)) // a file may be included more than once
                    Properties.Add(property);
                break;
            case "cull":
                state.Cull = Number<CullMode>(words[1]);
                break;
            case "depth-write":
                state.DepthWrite = words[1] switch { "on" => 1, "off" => 0, _ => Number(words[1]) };
                break;
            case "depth-test":
                state.DepthTest = Number<CompareFunction>(words[1]);
                break;
            case "depth-offset":
                state.DepthOffset = Number(words[1]);
                break;
            case "clip-planes":
                state.ClipPlanes = int.Parse(words[1]);
                break;
            case "blend":
                state.SourceBlend = Number<BlendFactor>(words[1]);
                state.TargetBlend = Number<BlendFactor>(words[2]);
                break;
            case "color-mask":
                state.ColorMask = Number(words[1]);
                break;
            case "stencil":
                state.StencilReference = Number(words[1]);
                state.StencilCompare = Number<CompareFunction>(words[2]);
                state.StencilPass = Number<StencilOperation>(words[3]);
                if (words.Length > 4)
                    state.StencilReadMask = Number(words[4]);
                if (words.Length > 5)
                    state.StencilWriteMask = Number(words[5]);
                break;
            default:
                throw new ArgumentException(words[0]);
        }
    }

    private static ShaderProperty ReadProperty(string[] words)
    {
        int id = Shader.PropertyToId(words[1]);
        PropertyKind kind = Enum.Parse<PropertyKind>(words[2], ignoreCase: true);
        if (kind == PropertyKind.Texture)
            return new(id, kind, default, words.Length > 3 ? words[3] : "white");
        Vector4 value = Array.ConvertAll(words[3..], word => float.Parse(word)) switch
        {
            [] => default,
            [float all] => new(all),
            [float x, float y] => new(x, y, 0f, 0f),
            [float x, float y, float z] => new(x, y, z, 0f),
            [float x, float y, float z, float w, ..] => new(x, y, z, w),
        };
        return new(id, kind, value, "");
    }

    /// <remarks>A file may be included more than once.</remarks>
    private void AddSwitch(string keyword, int propertyId)
    {
        if (!Switches.Exists(known => known == (keyword, propertyId)))
            Switches.Add((keyword, propertyId));
    }

    /// <summary>A number, or "[_Property]" for one that materials set.</summary>
    private static StateValue Number(string word)
        => word.StartsWith('[') ? new(0, Shader.PropertyToId(word.Trim('[', ']'))) : new(int.Parse(word));

    /// <summary>A name of the enumeration, or what a plain <see cref="Number(string)"/> can be.</summary>
    private static StateValue Number<T>(string word) where T : struct, Enum
        => Enum.TryParse(word, out T value) ? new(Convert.ToInt32(value)) : Number(word);

    private void EndPass()
    {
        if (_passState is not null)
            Passes.Add(new(_passName, _passKeyword, $"{_common}{_target}", _passState));
    }
}
