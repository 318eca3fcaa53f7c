using System.Text.Json.Nodes;
using Engine.Maths;
using Packer.Effects;
using Packer.Models;

namespace Packer.Island;

/// <summary>The shells and pearls that people on the island carry about, and lose when they practise.</summary>
internal static class Beach
{
    public static void AddTo(MadeFolder folder)
    {
        folder.Add("models/isle/shell.mesh", Finds.Shell());
        folder.Add("models/isle/pearl.mesh", Finds.Pearl());
        foreach (string name in new[] { "shell", "pearl" })
            folder.Add($"arts/isle/{name}.template.json", Part.Named(name).Holding([Spinning($"models/isle/{name}.mesh"), Trail()]));
    }

    private static JsonObject Spinning(string mesh) => Part.Model("model", mesh, Isle.Opaque)
        .With(Part.Component("TweenRotation360", ("to", Part.Numbers(0f, 360f, 0f)), ("Duration", 0.9f), ("Style", "Loop")));

    private static JsonObject Trail() => Part.Named("trail", Part.Component(
        "TrailRenderer",
        ("SharedMaterials", new JsonArray(EffectArt.MaterialPath("ribbon"))),
        ("Time", 0.22f), ("StartWidth", 0.16f), ("EndWidth", 0f), ("MinVertexDistance", 0.05f),
        ("StartColor", "#fbd7a590"), ("EndColor", "#f2a9a400"))).At(Axis.Up * 0.1f);
}
