using System.Numerics;
using System.Text.Json.Nodes;

namespace Packer;

/// <summary>Writes the objects of templates.</summary>
internal static class Part
{
    /// <param name="components">Its components, each made by <see cref="Component"/>.</param>
    public static JsonObject Named(string name, params ReadOnlySpan<JsonNode> components) =>
        new() { ["name"] = name, ["components"] = new JsonArray(components) };

    public static JsonObject Component(string type, params ReadOnlySpan<(string Member, JsonNode? Value)> members)
    {
        JsonObject component = new() { ["type"] = type };
        foreach ((string member, JsonNode? value) in members)
            component[member] = value;
        return component;
    }

    public static JsonObject Model(string name, string mesh, string material) => Named(
        name,
        Component("MeshFilter", ("SharedMesh", mesh)),
        Component("MeshRenderer", ("SharedMaterials", new JsonArray(material))));

    public static JsonObject At(this JsonObject part, Vector3 position, float turn = 0f, float size = 1f)
    {
        part["position"] = Numbers(position);
        if (turn != 0f)
            part.Turned(0f, turn);
        if (size != 1f)
            part["scale"] = Numbers(size, size, size);
        return part;
    }

    /// <param name="pitch">In degrees, like yaw.</param>
    /// <param name="yaw">To the right.</param>
    public static JsonObject Turned(this JsonObject part, float pitch, float yaw = 0f)
    {
        part["rotation"] = Numbers(pitch, yaw, 0f);
        return part;
    }

    /// <summary>Adds a component that <see cref="Component"/> has made.</summary>
    public static JsonObject With(this JsonObject part, JsonObject component)
    {
        part["components"]!.AsArray().Add(component);
        return part;
    }

    public static JsonObject On(this JsonObject part, string layer)
    {
        part["layer"] = layer;
        return part;
    }

    /// <summary>Marks a part that never moves.</summary>
    public static JsonObject Fixed(this JsonObject part)
    {
        part["static"] = true;
        return part;
    }

    /// <summary>For a part made by <see cref="Model"/>.</summary>
    public static JsonObject WithoutShadow(this JsonObject part)
    {
        part["components"]![1]!["ShadowCasting"] = "Off";
        return part;
    }

    public static JsonObject Holding(this JsonObject part, IEnumerable<JsonObject> children)
    {
        part["children"] = new JsonArray([.. children]);
        return part;
    }

    public static JsonArray Numbers(Vector3 vector) => Numbers(vector.X, vector.Y, vector.Z);

    public static JsonArray Numbers(params ReadOnlySpan<float> numbers)
    {
        JsonArray list = [];
        foreach (float number in numbers)
            list.Add(MathF.Round(number, 3));
        return list;
    }
}
