using Client.Lua;
using Engine.Assets;
using Engine.UI.Elements;
using Engine.UI.Events;
using Engine.UI.Fonts;

namespace Client.UI.Texts.Inline;

/// <summary>A text with links that can be clicked and with small pictures, which it writes as keys such as "[a1]".</summary>
/// <remarks>Its material draws the pictures from their atlas; it knows them by their second texture coordinates.</remarks>
[ForScripts]
public sealed class InlineText : Text, IPointerClick
{
    /// <summary>How much of an emoji's square is left out at each edge, so that its neighbours in the atlas don't show.</summary>
    private const float Inset = 0.03125f * 0.5f;

    private static readonly PerWorld<InlineEmojiTable?> SharedEmoji = new(); // of the first text that has one

    private readonly List<HrefInfo> _links = [];
    private readonly List<PlacedEmoji> _emoji = [];
    private InlineEmojiTable? _own;

    private (string Text, InlineEmojiTable? Emoji) _parsed = ("", null);
    private string _display = "";

    /// <summary>The emoji that all inline texts know.</summary>
    [Saved]
    public FileAsset? emojiContent
    {
        get;
        set
        {
            field = value;
            if (value.Exists())
                SharedEmoji.Value ??= new(value.Text, value.Name);
        }
    }

    /// <summary>The emoji that this text knows instead.</summary>
    [Saved]
    public FileAsset? overrideEmojiContent
    {
        get;
        set
        {
            field = value;
            _own = value.Exists() ? new(value.Text, value.Name) : null;
            SetVerticesDirty();
        }
    }

    /// <summary>How much larger than a character an emoji is on each side, in units of the text.</summary>
    [Saved]
    public float emojiScale { get; set => Set(ref field, value); } = 6f;

    /// <summary>How far from the place of its characters an emoji stands, in units of the text.</summary>
    [Saved]
    public Vector2 emojiOffset { get; set => Set(ref field, value); } = new(-2f, 2f);

    public HrefClickEvent OnHrefClick = new();

    public float preferredWidth => PreferredWidth;

    public float preferredHeight => PreferredHeight;

    public override string DisplayedText => _display;

    /// <summary>Gets a link's kind, its three numbers, its data and its text.</summary>
    private LuaFunctionRef? HrefCallback { get; set => this.Hold(ref field, value); }

    /// <summary>How many emoji all texts know.</summary>
    public static int TotalCountOfEmoji() => SharedEmoji.Value?.Count ?? 0;

    /// <summary>The key of an emoji that all texts know, by its line in the table; empty when there is none.</summary>
    public static string EmojiKey(int index) => SharedEmoji.Value?.KeyOf(index) ?? "";

    /// <summary>The key of an emoji of this text's own table.</summary>
    public string GetOverrideEmojikey(string name) => _own?.KeyOf(name) ?? "[0]";

    public void RegisterHrefClickEvent(LuaFunctionRef? func) => HrefCallback = func;

    public override void OnCreate()
    {
        base.OnCreate();
        ActiveText();
    }

    /// <summary>Switches on what links and emoji need.</summary>
    public void ActiveText()
    {
        RichText = true;
        AlignByGeometry = false;
        SetVerticesDirty();
    }

    public override void SetVerticesDirty()
    {
        base.SetVerticesDirty();
        (string, InlineEmojiTable? Emoji) wanted = (Content, RichText ? _own ?? SharedEmoji.Value : null);
        if (_parsed == wanted)
            return;
        _parsed = wanted;
        _links.Clear();
        _emoji.Clear();
        _display = HrefParser.Parse(Content, _links);
        if (wanted.Emoji is not null)
            _display = EmojiPlacer.Place(_display, wanted.Emoji, _links, _emoji);
    }

    public void OnPointerClick(PointerEventData data)
    {
        if (!RectTransform.TryGetLocalPoint(data.Position, data.PressCamera, out Vector2 point))
            return;
        foreach (HrefInfo link in _links.FindAll(link => link.Areas.Exists(area => area.Contains(point)))) // a listener may change the text
        {
            Log.Warning("---click hit----");
            OnHrefClick.Invoke(link.LinkText);
            HrefCallback?.Call(link.LinkType, link.Param1, link.Param2, link.Param3, link.LinkData, link.LinkText);
        }
    }

    public override void PopulateMesh(UIMesh mesh)
    {
        base.PopulateMesh(mesh);
        Span<UIVertex> vertices = mesh.Vertices;
        foreach (PlacedEmoji emoji in _emoji)
        {
            if (emoji.Index * 4 >= vertices.Length)
                break; // the text was cut off
            Draw(emoji.Info, vertices.Slice(emoji.Index * 4, 4), Generator.Characters[emoji.Index].Width / PixelsPerUnit);
        }
        foreach (HrefInfo link in _links)
            FindAreas(link, vertices);
    }

    private void Set<T>(ref T field, T value)
    {
        field = value;
        SetVerticesDirty();
    }

    /// <param name="quad">That of the character which keeps the place free: without size, at its lower left corner.</param>
    /// <param name="side">Of the place.</param>
    private void Draw(InlineEmojiInfo emoji, Span<UIVertex> quad, float side)
    {
        float inset = emoji.Size * Inset;
        Vector2 corner = quad[0].Position.AsVector2() + emojiOffset - new Vector2(emojiScale);
        Vector2 size = new(side + 2f * emojiScale), cell = new(emoji.X + inset, emoji.Y + inset), cellSize = new(emoji.Size - 2f * inset);
        Color32 color = Color32.White with { A = quad[0].Color.A }; // pictures have colours of their own
        ReadOnlySpan<Vector2> corners = [new(0f, 1f), new(1f, 1f), new(1f, 0f), new(0f, 0f)];
        for (int i = 0; i < 4; i++)
            quad[i] = new(new(corner + size * corners[i], 0f), color, TexCoord2: cell + cellSize * corners[i]);
    }

    /// <summary>Notes where a link is seen: on each of its lines as wide as its characters and as high as the line.</summary>
    private void FindAreas(HrefInfo link, ReadOnlySpan<UIVertex> vertices)
    {
        link.Areas.Clear();
        ReadOnlySpan<TextLine> lines = Generator.Lines;
        for (int line = 0; line < lines.Length; line++)
        {
            int end = Math.Min(link.End, line + 1 < lines.Length ? lines[line + 1].Start : vertices.Length / 4);
            float left = float.MaxValue, right = float.MinValue;
            for (int i = Math.Max(link.Start, lines[line].Start); i < end; i++)
            {
                (float from, float to) = (vertices[i * 4].Position.X, vertices[i * 4 + 1].Position.X);
                if (from >= to)
                    continue; // nothing is seen of spaces and tags
                left = MathF.Min(left, from);
                right = MathF.Max(right, to);
            }
            if (left < right)
                link.Areas.Add(new(left, (lines[line].Top - lines[line].Height) / PixelsPerUnit, right - left, lines[line].Height / PixelsPerUnit));
        }
    }
}
