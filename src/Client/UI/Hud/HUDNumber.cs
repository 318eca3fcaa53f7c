using Engine.WKit.Widgets;

namespace Client.UI.Hud;

/// <summary>Numbers made of pictures: gains and damage, each kind with digits of its own.</summary>
[ForScripts]
public sealed class HUDNumber : RisingTexts<HUDNumberEntry>
{
    /// <summary>How contents begin, the picture in front, and how the names of the digits begin.</summary>
    private static readonly (string Prefix, string? Title, string Digit)[] Kinds =
    [
        ("Exp", "ExpTitle", "Exp"), ("Money", "MoneyTitle", "Money"), ("-HP", "Reduce-", "Reduce"),
        ("+HP", "AttackAdd+", "AttackAdd"), ("damage", null, "Attack"), ("crit", "CritTitle", "Crit"),
    ];

    /// <summary>How large the pictures are shown.</summary>
    public float scale = 1f;

    public WKAtlas? atlas;

    /// <param name="content">The kind and then the number, such as "crit456".</param>
    /// <param name="stayDuration">Seconds before it rises.</param>
    public void Add(string content, float stayDuration)
    {
        if (!Enabled)
            return;
        int kind = Array.FindIndex(Kinds, kind => content.StartsWith(kind.Prefix, StringComparison.Ordinal));
        (string prefix, string? title, string digit) = kind < 0 ? ("", null, "") : Kinds[kind];
        int first = title is null ? 0 : 1, count = content.Length - prefix.Length + first;
        if (kind < 0 || count == 0)
        {
            Log.Warning("Content formate is wrong", this);
            return;
        }
        HUDNumberEntry entry = Create(count);
        int width = 0;
        for (int i = 0; i < count; i++)
            width += SetPicture(entry.Sprites[i], i < first ? title! : digit + content[prefix.Length + i - first]);
        PlaceRow(entry, width);
        Begin(entry, stayDuration);
    }

    protected override void Place(float now)
    {
        float height = 0f;
        for (int i = Active.Count - 1; i >= 0; i--)
        {
            HUDNumberEntry entry = Active[i];
            height = MathF.Max(height, entry.Offset);
            for (int j = 0; j < entry.Count; j++)
            {
                Transform transform = entry.Sprites[j].Transform;
                transform.LocalPosition = new(transform.LocalPosition.X, height, 0f);
            }
            height += MathF.Round(entry.Sprites[0].Transform.LocalScale.Y * scale);
        }
    }

    /// <summary>Puts the pictures side by side, with their middle at the component's place.</summary>
    private static void PlaceRow(HUDNumberEntry entry, int width)
    {
        int x = -width / 2;
        for (int i = 0; i < entry.Count; i++)
        {
            int half = entry.Sprites[i].Width / 2;
            entry.Sprites[i].Transform.LocalPosition = new(x + half, 0f, 0f);
            x += half * 2;
        }
    }

    /// <summary>Gives the width of the picture; 0 when the atlas hasn't got it.</summary>
    private int SetPicture(WKSprite sprite, string name)
    {
        (sprite.Atlas, sprite.SpriteName) = (atlas, name);
        if (sprite.Atlas?.Find(name) is not { } picture)
            return 0;
        (sprite.Width, sprite.Height) = ((int)(picture.Width * scale), (int)(picture.Height * scale));
        return sprite.Width;
    }

    private HUDNumberEntry Create(int count)
    {
        HUDNumberEntry entry = TakeFree() ?? new();
        while (entry.Sprites.Count < count)
            entry.Sprites.Add(AddWidget<WKSprite>());
        entry.Count = count;
        entry.Show(true);
        return entry;
    }
}
