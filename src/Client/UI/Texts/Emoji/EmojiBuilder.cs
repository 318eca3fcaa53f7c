namespace Client.UI.Texts.Emoji;

/// <summary>Draws the emoji of texts: decides which graphic shows which, and changes the pictures of those that move.</summary>
/// <remarks>A graphic that gets anything new gets all of it anew, so that emoji that stand still stay beside those that move.</remarks>
public abstract class EmojiBuilder : IDisposable
{
    private readonly List<EmojiSpriteAsset> _atlases = [];
    private readonly HashSet<EmojiText> _texts = [], _outdated = [];
    private float? _start; // on a clock that goes on when scenes change
    private int _frame;
    private bool _lacksPictures; // whether an emoji waits for its atlas

    public abstract EmojiRenderType RenderTypeOf { get; }

    /// <summary>Pictures in a second.</summary>
    public float Speed { get; private set; }

    public IReadOnlyCollection<EmojiText> Texts => _texts;

    public IReadOnlyList<EmojiSpriteAsset> Atlases => _atlases;

    public void SetSpeed(float speed) => Speed = speed;

    public bool IsRendering(EmojiSpriteAsset atlas) => _atlases.Contains(atlas);

    public void PushAtlas(EmojiSpriteAsset atlas)
    {
        if (!_atlases.Contains(atlas))
            _atlases.Add(atlas);
    }

    /// <summary>Has a text's emoji drawn anew from now on.</summary>
    /// <returns>False when that was to happen anyway.</returns>
    public bool Register(EmojiText text)
    {
        _texts.Add(text);
        return _outdated.Add(text);
    }

    /// <summary>Has a text's emoji taken away.</summary>
    public void Unregister(EmojiText text)
    {
        _texts.Remove(text);
        _outdated.Add(text);
    }

    /// <summary>Forgets all texts and atlases; their emoji go in the next frame.</summary>
    public void Clear()
    {
        _outdated.UnionWith(_texts);
        _texts.Clear();
        _atlases.Clear();
    }

    /// <summary>Draws what has changed.</summary>
    public void Tick()
    {
        bool hasNewFrame = Advance();
        foreach (EmojiText text in _texts)
        {
            if ((hasNewFrame && Animate(text)) || HasMoved(text) || (_lacksPictures && HasNewPictures(text)))
                _outdated.Add(text);
        }
        if (_outdated.Count == 0)
            return;
        Rebuild(_outdated);
        _outdated.Clear();
    }

    /// <summary>Destroys the graphics.</summary>
    public abstract void Dispose();

    /// <summary>Whether the place of a text has changed in a way that its graphics don't follow by themselves.</summary>
    protected abstract bool HasMoved(EmojiText text);

    protected abstract void Rebuild(IReadOnlyCollection<EmojiText> outdated);

    /// <summary>The graphic that shows a text's emoji of an atlas.</summary>
    protected abstract EmojiSpriteGraphic GraphicOf(EmojiText text, EmojiSpriteAsset atlas);

    protected static void Destroy(EmojiSpriteGraphic graphic) => graphic.IfExists()?.GameObject.Destroy();

    /// <summary>Adds all that is seen of a text's emoji to the new pictures of their graphics.</summary>
    protected void Draw(EmojiText text)
    {
        if (!text.Exists() || !text.IsActiveAndEnabled || text.Canvas is null || !_texts.Contains(text))
            return;
        foreach (EmojiSpriteLayout layout in text.Layouts)
        {
            if (layout.Hidden)
                continue;
            bool wasMissing = layout.IsMissing;
            layout.IsMissing = !HasPicture(layout);
            if (!layout.IsMissing)
                GraphicOf(text, layout.Atlas).Add(layout, text.Transform);
            else if (!wasMissing) // said once is enough
                Log.Error($"missing {layout.AtlasId} atlas", text);
            _lacksPictures |= layout.IsMissing;
        }
    }

    private bool HasPicture(EmojiSpriteLayout layout) => _atlases.Contains(layout.Atlas) && layout.Atlas.texSource.Exists();

    private bool HasNewPictures(EmojiText text)
    {
        foreach (EmojiSpriteLayout layout in text.Layouts)
        {
            if (layout.IsMissing && HasPicture(layout))
                return true;
        }
        return false;
    }

    private bool Advance()
    {
        _start ??= Clock.Time;
        int frame = Math.Max((int)MathF.Round((Clock.Time - _start.Value) * Speed), 0);
        if (frame == _frame)
            return false;
        _frame = frame;
        return true;
    }

    private bool Animate(EmojiText text)
    {
        bool moves = false;
        foreach (EmojiSpriteLayout layout in text.Layouts)
        {
            List<SpriteInfo> frames = layout.Group.spritegroups;
            if (layout.Hidden || frames.Count < 2)
                continue;
            layout.UVs = frames[_frame % frames.Count].uv;
            moves = true;
        }
        return moves;
    }
}
