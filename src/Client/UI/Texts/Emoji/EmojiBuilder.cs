namespace Client.UI.Texts.Emoji;

/// <summary>Draws the emoji of texts: decides which graphic shows which, and changes the pictures of those that move.</summary>
/// <remarks>When anything has changed, all graphics get their pictures anew; one that shows the same as before keeps its mesh.</remarks>
/// <param name="store">Where new graphics come from.</param>
/// <param name="isBelowTexts">Whether the graphics lie below the texts and so move with them.</param>
public abstract class EmojiBuilder(EmojiGraphicStore store, bool isBelowTexts) : IDisposable
{
    private readonly List<EmojiSpriteAsset> _atlases = [];
    private readonly HashSet<EmojiText> _texts = [], _outdated = [];
    private readonly Dictionary<(Component Owner, EmojiSpriteAsset), EmojiSpriteGraphic> _graphics = [];
    private readonly Dictionary<EmojiText, Matrix4x4> _placements = []; // where the texts were drawn last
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
            if ((hasNewFrame && Moves(text)) || HasMoved(text) || (_lacksPictures && HasNewPictures(text)))
                _outdated.Add(text);
        }
        if (_outdated.Count == 0)
            return;
        Rebuild();
        _outdated.Clear();
    }

    /// <summary>Destroys the graphics.</summary>
    public void Dispose()
    {
        foreach (EmojiSpriteGraphic graphic in _graphics.Values)
            graphic.IfExists()?.GameObject.Destroy();
        _graphics.Clear();
    }

    /// <summary>Who has the graphics that show a text's emoji, one for each atlas, and what they lie below.</summary>
    protected abstract (Component Owner, Transform Parent) HolderFor(EmojiText text);

    private bool HasMoved(EmojiText text)
        => !isBelowTexts && text.Exists() && _placements.TryGetValue(text, out Matrix4x4 placement) && placement != text.Transform.LocalToWorld;

    private void Rebuild()
    {
        foreach (((Component Owner, EmojiSpriteAsset) key, EmojiSpriteGraphic graphic) in _graphics)
        {
            if (graphic.Exists() && key.Owner.Exists())
            {
                graphic.Begin();
                continue;
            }
            graphic.IfExists()?.GameObject.Destroy();
            _graphics.Remove(key);
        }
        _placements.Clear();
        _lacksPictures = false;
        foreach (EmojiText text in _texts)
        {
            if (!text.Exists())
                continue;
            _placements[text] = text.Transform.LocalToWorld;
            if (text.IsActiveAndEnabled && text.Canvas is not null)
                Draw(text);
        }
        foreach (EmojiSpriteGraphic graphic in _graphics.Values)
            graphic.Show();
    }

    private EmojiSpriteGraphic GraphicFor(EmojiText text, EmojiSpriteAsset atlas)
    {
        (Component owner, Transform parent) = HolderFor(text);
        if (!_graphics.TryGetValue((owner, atlas), out EmojiSpriteGraphic? graphic))
            _graphics[(owner, atlas)] = graphic = store.Take(parent);
        return graphic;
    }

    /// <summary>Adds all that is seen of a text's emoji to the new pictures of their graphics.</summary>
    private void Draw(EmojiText text)
    {
        foreach (EmojiSpriteLayout layout in text.Layouts)
        {
            if (layout.Hidden)
                continue;
            bool wasMissing = layout.IsMissing;
            layout.IsMissing = !HasPicture(layout);
            if (!layout.IsMissing)
            {
                List<SpriteInfo> frames = layout.Group.spritegroups;
                layout.UVs = frames[_frame % frames.Count].uv;
                GraphicFor(text, layout.Atlas).Add(layout, text.Transform);
            }
            else if (!wasMissing) // said once is enough
                Log.Error($"missing {layout.AtlasId} atlas", text);
            _lacksPictures |= layout.IsMissing;
        }
    }

    private bool HasPicture(EmojiSpriteLayout layout) => _atlases.Contains(layout.Atlas) && layout.Atlas.texSource.Exists();

    private bool HasNewPictures(EmojiText text) => text.Layouts.Any(layout => layout.IsMissing && HasPicture(layout));

    private bool Advance()
    {
        _start ??= Clock.Time;
        int frame = Math.Max((int)MathF.Round((Clock.Time - _start.Value) * Speed), 0);
        if (frame == _frame)
            return false;
        _frame = frame;
        return true;
    }

    private static bool Moves(EmojiText text) => text.Layouts.Any(static layout => !layout.Hidden && layout.Group.spritegroups.Count > 1);
}
