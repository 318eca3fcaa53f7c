using Client.Lua;
using Engine.Assets;
using Engine.UI.Elements;
using Engine.UI.Events;

namespace Client.UI.Texts.Inline;

/// <summary>A text with links that can be clicked and with small pictures, which it writes as keys such as "[a1]".</summary>
/// <remarks>Its material draws the pictures from their atlas; it knows them by their second texture coordinates.</remarks>
[ForScripts]
public sealed partial class InlineText : Text, IPointerClick
{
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

    private void Set<T>(ref T field, T value)
    {
        field = value;
        SetVerticesDirty();
    }
}
