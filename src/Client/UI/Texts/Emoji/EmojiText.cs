using System.Text;
using Engine.UI.Elements;
using Engine.UI.Fonts;

namespace Client.UI.Texts.Emoji;

/// <summary>A text with small pictures, which it writes as "[3#smile]": the number of an atlas and a name in it.</summary>
/// <remarks>The text keeps their places free, and the builder of the <see cref="EmojiManager"/> draws them. Without one the tags are seen.</remarks>
[ForScripts]
public sealed class EmojiText : Text
{
    private static readonly StringBuilder Display = new();
    private static readonly PerWorld<bool> HidesOutsiders = new();

    private EmojiManager? _manager;
    private List<EmojiSpriteLayout>? _layouts;
    private Parsed? _parsed; // none: the tags are seen
    private string _display = "";

    /// <summary>Whether emoji that don't lie within their text's rectangle are hidden, in all texts.</summary>
    public static bool safeMode { get => HidesOutsiders.Value; set => HidesOutsiders.Value = value; }

    /// <summary>Who draws the emoji; none while there is nobody, or no canvas above.</summary>
    public EmojiManager? Manager
        => _manager = _manager.IfExists() ?? (Canvas is null ? null : EmojiManager.Instance.IfExists());

    public float preferredWidth => PreferredWidth;

    public float preferredHeight => PreferredHeight;

    /// <summary>The emoji of the text, in its order.</summary>
    [NotForScripts]
    public IReadOnlyList<EmojiSpriteLayout> Layouts => _layouts ?? [];

    public override string DisplayedText => _display;

    [NotForScripts]
    public void AddLayout(EmojiSpriteLayout layout) => (_layouts ??= EmojiListPool<EmojiSpriteLayout>.Get()).Add(layout);

    public override void OnCreate()
    {
        base.OnCreate();
        EmojiMemoryDisplay.TrackObject(this);
    }

    public override void OnDisable()
    {
        Manager?.UnRegister(this);
        base.OnDisable();
    }

    public override void OnDestroy()
    {
        if (_layouts is not null)
            EmojiListPool<EmojiSpriteLayout>.Release(_layouts);
        _layouts = null;
        _manager.IfExists()?.UnRegister(this);
        EmojiMemoryDisplay.UntrackObject(this);
        base.OnDestroy();
    }

    public override void SetVerticesDirty()
    {
        base.SetVerticesDirty();
        if (IsActiveAndEnabled && Manager is not null)
        {
            Parse();
            return;
        }
        _layouts?.Clear();
        _parsed = null;
        _display = Content;
    }

    public override void PopulateMesh(UIMesh mesh)
    {
        base.PopulateMesh(mesh);
        if (_layouts is not { Count: > 0 })
        {
            Manager?.UnRegister(this);
            return;
        }
        foreach (EmojiSpriteLayout layout in _layouts)
            Place(layout, mesh.Vertices);
        if (safeMode)
            HideOutsiders(_layouts);
        Manager?.RegisterKey(this);
    }

    /// <summary>Puts an emoji where its characters are, and takes them out of the picture.</summary>
    private static void Place(EmojiSpriteLayout layout, Span<UIVertex> vertices)
    {
        int start = layout.EndVertex + 1 - 4 * layout.CharCount;
        if (layout.EndVertex >= vertices.Length)
        {
            layout.CutOff();
            vertices = vertices[Math.Min(start, vertices.Length)..];
        }
        else
        {
            vertices = vertices[start..(layout.EndVertex + 1)];
            bool isOneLine = vertices[^2].Position.Y < vertices[0].Position.Y && vertices[^2].Position.X > vertices[0].Position.X;
            layout.SetCorners(vertices[0].Position, vertices[isOneLine ? ^2 : 2].Position);
        }
        foreach (ref UIVertex vertex in vertices)
            vertex.Position = vertices[0].Position;
    }

    private void HideOutsiders(List<EmojiSpriteLayout> layouts)
    {
        Rect area = RectTransform.Rect;
        foreach (EmojiSpriteLayout layout in layouts)
            layout.Hidden = !area.Contains(layout.Positions[1].AsVector2()) || !area.Contains(layout.Positions[3].AsVector2());
    }

    private void Parse()
    {
        Parsed wanted = new(Content, Font, FontSize, FontStyle, PixelsPerUnit, Manager!.AtlasVersion);
        if (_parsed == wanted)
            return;
        _parsed = wanted;
        _layouts?.Clear();
        EmojiTagParser.Parse(this, Display, Content);
        _display = Display.ToString();
        Display.Clear();
    }

    /// <summary>All that the room for emoji depends on.</summary>
    private readonly record struct Parsed(string Text, Font? Font, int Size, FontStyle Style, float PixelsPerUnit, int AtlasVersion);
}
