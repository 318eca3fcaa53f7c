using System.Text;

namespace Client.Core;

/// <summary>Writes scene objects as text for people who look for a fault.</summary>
public static class HierarchyText
{
    /// <summary>The names from the top of the scene down to the object, joined by dots.</summary>
    public static string GetPath(GameObject go)
    {
        string path = go.Name;
        for (Transform? parent = go.Transform.Parent; parent is not null; parent = parent.Parent)
            path = $"{parent.Name}.{path}";
        return path;
    }

    /// <summary>The tree below an object, one line each with the place in the world.</summary>
    /// <param name="depthLimit">How many levels below the object to show; negative: all.</param>
    public static string Dump(GameObject? go, int depthLimit)
    {
        StringBuilder text = new();
        Append(text, go, depthLimit, depth: 0);
        return text.ToString();
    }

    private static void Append(StringBuilder text, GameObject? go, int depthLimit, int depth)
    {
        text.Append(' ', 2 * depth);
        if (!go.Exists())
        {
            text.Append("(null)\n");
            return;
        }
        Vector3 position = go.Transform.Position;
        text.Append($"{go.Name} (({position.X:F1}, {position.Y:F1}, {position.Z:F1}))\n");
        if (depthLimit >= 0 && depth >= depthLimit)
            return;
        foreach (Transform child in go.Transform.Children)
            Append(text, child.GameObject, depthLimit, depth + 1);
    }
}
