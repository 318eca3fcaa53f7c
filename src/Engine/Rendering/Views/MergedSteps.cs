/*
 * Writes the shaders of successive image effects into one shader source, so that a single pass
 * over the picture does the work of them all. Draw looks for a combination made before, by shader,
 * pass and keywords, and builds one if none fits. It then copies the steps' present values into
 * the merged material, draws, and clears them again. The shared list of combinations is kept in
 * order of use, so the front is what gives way when it is full.
 */
using System.Text;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Engine.Rendering.Views;

/// <summary>Several passes over a picture as one: each changes the colour that the last one made.</summary>
/// <remarks>Each combination is put together at its first use. Names get the number of their step, so that each keeps its own values.</remarks>
internal sealed class MergedSteps
{
    /// <summary>More than a game shows in one place; who uses more puts them together anew.</summary>
    private const int MostKept = 64;

    private static readonly List<MergedSteps> Known = []; // what was used last stands at the end

    private readonly (Shader Shader, int Pass, ulong Keywords)[] _steps;
    /// <summary>
    /// The step's number, the property's id in that step's own material, and the id of its numbered
    /// name in the merged one.
    /// </summary>
    private readonly (int Step, int From, int To)[] _values;
    private readonly Material _material;

    private MergedSteps(List<EffectStep> steps)
    {
        _steps = [.. steps.Select(step => (step.Material.Shader, step.Pass, step.Material.KeywordBits))];
        _values = [.. _steps.SelectMany((step, number) => PropertiesOf(step.Shader)
            .Select(property => (number, property.Id, Shader.PropertyToId(Numbered(number, property.Name)))))];
        _material = new(Shader.FromSource(string.Join(" + ", _steps.Select(step => step.Shader.Name)), Write())
            ?? throw new InvalidDataException("image effects can't be put together"));
    }

    /// <summary>Does all steps in one pass, with their present values.</summary>
    public static void Draw(List<EffectStep> steps, RenderTexture picture, RenderTexture? target, Rect area)
    {
        MergedSteps? merged = null;
        for (int i = Known.Count - 1; i >= 0 && merged is null; i--)
        {
            if (!Known[i].Are(steps))
                continue;
            merged = Known[i];
            Known.RemoveAt(i);
        }
        // A combination that was found has just been taken out, which leaves room to put it back;
        // only a new one pushes out the front entry.
        if (merged is null && Known.Count == MostKept)
            Known.RemoveAt(0);
        Known.Add(merged ??= new(steps));
        PropertySet properties = merged._material.Properties;
        foreach ((int step, int from, int to) in merged._values)
            properties.Set(to, steps[step].Material.Value(from));
        Graphics.Draw(picture, target, area, merged._material, pass: 0);
        foreach ((_, _, int to) in merged._values)
            properties.Set(to, default); // else textures would be kept that nobody uses any more
    }

    /// <summary>
    /// The main texture gets no number: Write declares _MainTex once for the whole, and Draw hands
    /// over the picture itself.
    /// </summary>
    private static IEnumerable<ShaderProperty> PropertiesOf(Shader shader) => shader.Properties.Where(property => property.Id != Material.MainTextureId);

    private static string Numbered(int number, string name) => $"S{number}{name}";

    private bool Are(List<EffectStep> steps)
    {
        if (steps.Count != _steps.Length || !_material.Exists())
            return false;
        for (int i = 0; i < _steps.Length; i++)
        {
            Material material = steps[i].Material;
            // Property values aren't compared, since Draw copies them each time; keywords are,
            // since they change the text that Write makes.
            if (_steps[i] != (material.Shader, steps[i].Pass, material.KeywordBits))
                return false;
        }
        return true;
    }

    private string Write()
    {
        StringBuilder text = new("#pragma cull Off\n#pragma depth-test Disabled\n#pragma depth-write off\n#pragma property _MainTex texture black\n"), passes = new("#pragma pass\n#define MERGED\n");
        string color = "TakePixel()";
        for (int i = 0; i < _steps.Length; i++)
        {
            (Shader shader, int pass, ulong keywords) = _steps[i];
            List<string> names = ["Change", "Cover"];
            foreach (ShaderProperty property in PropertiesOf(shader))
            {
                Vector4 usual = property.DefaultVector;
                text.Append($"#pragma property {Numbered(i, property.Name)} {property.Kind} ")
                    .Append(property.Kind == PropertyKind.Texture ? property.DefaultTexture : $"{usual.X} {usual.Y} {usual.Z} {usual.W}")
                    .Append('\n');
                names.Add(property.Name);
            }
            // Bit n of the mask stands for the keyword at index n: a mask of 5 picks those at 0
            // and 2.
            string[] words = [.. shader.Keywords.Where((_, index) => (keywords >> index & 1) != 0)];
            // The defines rename functions and properties within this step's source and are undone
            // after it, so that the next step may use the same names. In step 1, _Strength would
            // become S1_Strength.
            passes.AppendJoin("", words.Select(word => $"#define {word}\n"))
                .AppendJoin("", names.Select(name => $"#define {name} {Numbered(i, name)}\n"))
                .Append(shader.Passes[pass].Source)
                .AppendJoin("", words.Concat(names).Select(name => $"\n#undef {name}"))
                .Append('\n');
            // Each step wraps the one before: two steps give S1Change(S0Change(TakePixel())).
            color = $"{Numbered(i, "Change")}({color})";
        }
        return $"{text}{passes}#ifdef FRAGMENT\nvoid main() {{ Result = {color}; }}\n#endif\n";
    }
}
