namespace Client.UI.Texts.Emoji;

/// <summary>An emoji in its place in a text.</summary>
/// <param name="tag">Its name.</param>
/// <param name="atlasId">The number that the text gives.</param>
/// <param name="group">Its pictures.</param>
/// <param name="atlas">What the pictures are in.</param>
/// <param name="size">Width and height, in units of the text.</param>
public sealed class EmojiSpriteLayout(string tag, int atlasId, SpriteInfoGroup group, EmojiSpriteAsset atlas, Vector2 size)
{
    public string Tag => tag;

    public int AtlasId => atlasId;

    public SpriteInfoGroup Group => group;

    public EmojiSpriteAsset Atlas => atlas;

    /// <summary>How many characters keep its place free.</summary>
    public required int CharCount { get; init; }

    /// <summary>The last vertex of the last of these characters.</summary>
    public required int EndVertex { get; init; }

    /// <summary>How many tags come before it in the text.</summary>
    public required int MatchIndex { get; init; }

    /// <summary>Clockwise from the upper left corner, in the text's own space; all the same while it has no place.</summary>
    public Vector3[] Positions { get; } = new Vector3[4];

    /// <summary>The corners of the picture that is shown now.</summary>
    public Vector2[] UVs { get; set; } = group.spritegroups[0].uv;

    public bool Hidden { get; set; }

    /// <summary>Whether its atlas wasn't there when it was to be drawn.</summary>
    public bool IsMissing { get; set; }

    /// <summary>Puts the emoji in the middle between two points.</summary>
    public void SetCorners(Vector3 first, Vector3 last)
    {
        Vector3 center = (first + last) / 2f;
        (float x, float y) = (size.X / 2f, size.Y / 2f);
        Positions[0] = center + new Vector3(-x, y, 0f);
        Positions[1] = center + new Vector3(x, y, 0f);
        Positions[2] = center + new Vector3(x, -y, 0f);
        Positions[3] = center + new Vector3(-x, -y, 0f);
    }

    /// <summary>The text ends before the emoji.</summary>
    public void CutOff() => Array.Clear(Positions);
}
