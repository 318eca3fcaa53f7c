using Engine.UI.Elements;

namespace Client.UI.Texts.Effects;

/// <summary>A pool of vertex lists; empty when one gets them.</summary>
internal static class ModifiedShadowUtil
{
    private static readonly Stack<List<UIVertex>> Free = new();

    public static List<UIVertex> Get() => Free.TryPop(out List<UIVertex>? vertices) ? vertices : [];

    public static void Release(List<UIVertex> vertices)
    {
        vertices.Clear();
        vertices.GiveBackRoom();
        Free.Push(vertices);
    }
}
