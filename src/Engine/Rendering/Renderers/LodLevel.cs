using Engine.Scene.Saving;

namespace Engine.Rendering.Renderers;

/// <summary>What a <see cref="LodGroup"/> shows down to a size on the screen.</summary>
[ForScripts]
public sealed class LodLevel
{
    /// <summary>The smallest height, as a fraction of the picture's.</summary>
    public float ScreenHeight;

    /// <summary>Whom it shows. To change one of them, set them all anew, so that the groups hear of it.</summary>
    [Saved]
    public Renderer?[] Renderers
    {
        get;
        set
        {
            LodGroup[] groups = Groups;
            foreach (LodGroup group in groups)
                group.Release();
            field = value ?? [];
            foreach (LodGroup group in groups)
                group.Claim();
        }
    } = [];

    /// <summary>Whose level it is, of those that are on.</summary>
    internal LodGroup[] Groups { get; set; } = [];
}
