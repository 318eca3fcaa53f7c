using System.Diagnostics.CodeAnalysis;

namespace Engine.Scene;

public static class EngineObjectExtensions
{
    /// <summary>Whether there is a reference and its object hasn't been destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this EngineObject? target) => target is { IsDestroyed: false };

    /// <summary>The object, or null once it is destroyed: what <c>?.</c> and <c>??</c> need.</summary>
    public static T? IfExists<T>(this T? target) where T : EngineObject => target.Exists() ? target : null;

    /// <summary>Shows or hides those that are there.</summary>
    public static void SetActive(this IEnumerable<GameObject?> objects, bool active)
    {
        foreach (GameObject? target in objects)
            target.IfExists()?.SetActive(active);
    }
}
