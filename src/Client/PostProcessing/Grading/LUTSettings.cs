using Engine.Rendering.Textures;

namespace Client.PostProcessing.Grading;

/// <summary>The table of colours that the game chooses.</summary>
[ForScripts]
public struct LUTSettings
{
    public bool enabled;
    public Texture? texture;

    /// <summary>How much of its colours is seen, from 0 to 1.</summary>
    public float contribution;

    public static LUTSettings defaultSettings => new() { enabled = true, contribution = 1f };
}
