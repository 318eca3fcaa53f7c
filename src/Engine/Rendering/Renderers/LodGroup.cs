using Engine.Rendering.Views;
using Engine.Scene.Saving;

namespace Engine.Rendering.Renderers;

/// <summary>Shows simpler renderers the smaller the object is in the picture, and none below the last level.</summary>
[ForScripts]
public sealed class LodGroup : Behaviour, IListed<LodGroup>
{
    /// <summary>From the finest to the simplest.</summary>
    [Saved]
    public LodLevel[] Levels
    {
        get;
        set
        {
            ShowAll(); // who isn't in the new levels is nobody's business any more
            field = value ?? [];
        }
    } = [];

    /// <summary>The height of the object at scale 1.</summary>
    [Saved]
    public float Size { get; set; } = 1f;

    /// <summary>Chooses the renderers for one camera.</summary>
    internal void Choose(Camera camera)
    {
        float height = HeightInPicture(camera);
        int chosen = 0;
        while (chosen < Levels.Length && height < Levels[chosen].ScreenHeight)
            chosen++;
        foreach (LodLevel level in Levels)
            Hide(level, true);
        if (chosen < Levels.Length)
            Hide(Levels[chosen], false); // last: levels may have renderers in common
    }

    public override void OnDisable() => ShowAll();

    private void ShowAll()
    {
        foreach (LodLevel level in Levels)
            Hide(level, false);
    }

    private static void Hide(LodLevel level, bool isHidden)
    {
        foreach (Renderer? renderer in level.Renderers)
            renderer.IfExists()?.IsHiddenByLod = isHidden;
    }

    private float HeightInPicture(Camera camera)
    {
        Vector3 scale = Vector3.Abs(Transform.LossyScale);
        float size = Size * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z));
        float visible = camera.VisibleHeight(Vector3.Distance(Transform.Position, camera.Transform.Position));
        return size / MathF.Max(visible, 0.001f);
    }
}
