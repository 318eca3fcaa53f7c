using System.Numerics;
using System.Text.Json.Nodes;
using Engine.Maths;

namespace Packer.Effects;

/// <summary>Writes particle systems of templates. Particles come from one point unless told otherwise; all else has the engine's usual values.</summary>
internal sealed class Emitter
{
    private readonly JsonObject _system = Part.Component("ParticleSystem");
    private readonly JsonObject _renderer = Part.Component("ParticleRenderer");

    /// <param name="material">One of the materials in <see cref="EffectArt"/>.</param>
    /// <param name="life">Seconds that a particle lives, from least to most.</param>
    /// <param name="size">Its size, from least to most.</param>
    /// <param name="speed">Units a second at birth, from least to most.</param>
    /// <param name="colors">One colour, or several to choose between.</param>
    public Emitter(string material, Vector2 life, Vector2 size, Vector2 speed, params ReadOnlySpan<Color> colors)
    {
        _renderer["SharedMaterials"] = new JsonArray(EffectArt.MaterialPath(material));
        _system["Lifetime"] = Range(life);
        _system["Size"] = Range(size);
        _system["Speed"] = Range(speed);
        JsonArray list = [];
        foreach (Color color in colors)
            list.Add(Text(color));
        _system["Colors"] = list;
        From("Sphere", 0f);
    }

    /// <summary>Sets any other member.</summary>
    public Emitter With(string member, JsonNode value)
    {
        _system[member] = value;
        return this;
    }

    public Emitter Every(float rate) => With("Rate", rate);

    /// <summary>All at once and never again.</summary>
    public Emitter Once(int least, int most)
        => With("Rate", 0f).With("Loops", false).With("Duration", 1f).With("Bursts", new JsonArray(new JsonObject { ["Count"] = Range(new(least, most)) }));

    public Emitter From(string kind, float radius, float angle = 20f, float thickness = 1f, Vector3? size = null)
    {
        JsonObject shape = new() { ["Kind"] = kind, ["Radius"] = radius, ["Angle"] = angle, ["Thickness"] = thickness };
        if (size is { } box)
            shape["Size"] = Part.Numbers(box);
        return With("Shape", shape);
    }

    /// <summary>Fades in and out; the moments are from 0 to 1.</summary>
    public Emitter Fading(float whole, float going) => With("ColorOverLife", new JsonArray(
        Key(0f, Color.White.WithAlpha(whole > 0f ? 0f : 1f)), Key(whole, Color.White), Key(going, Color.White), Key(1f, Color.White.WithAlpha(0f))));

    /// <summary>Grows or shrinks over its life, in shares of its size.</summary>
    public Emitter Growing(float from, float to) => With("SizeOverLife", new JsonArray(Part.Numbers(0f, from, 0f, (to - from) * 1.8f), Part.Numbers(1f, to)));

    public Emitter Stretched(float length, float withSpeed)
    {
        _renderer["View"] = "Stretched";
        _renderer["LengthScale"] = length;
        _renderer["SpeedScale"] = withSpeed;
        return this;
    }

    public JsonObject Named(string name, Vector3 position = default, Vector3 rotation = default)
    {
        JsonObject part = Part.Named(name, _renderer, _system).At(position);
        part["rotation"] = Part.Numbers(rotation);
        return part;
    }

    private static JsonObject Key(float time, Color color) => new() { ["Time"] = time, ["Color"] = Text(color) };

    private static JsonArray Range(Vector2 range) => Part.Numbers(range.X, range.Y);

    private static string Text(Color color)
    {
        Color32 bytes = color;
        return $"#{bytes.R:x2}{bytes.G:x2}{bytes.B:x2}{bytes.A:x2}";
    }
}
