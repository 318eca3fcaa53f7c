using Engine.WKit.Widgets;

namespace Client.UI.Hud;

/// <summary>A row of a <see cref="HUDNumber"/>.</summary>
public sealed class HUDNumberEntry : RisingText
{
    /// <summary>From left to right. Those beyond <see cref="Count"/> wait for longer rows.</summary>
    internal readonly List<WKSprite> Sprites = [];

    internal int Count;

    /// <summary>Whether any of its pictures is left. Those that were destroyed leave the row.</summary>
    internal override bool Exists
    {
        get
        {
            Count -= Sprites.Take(Count).Count(static sprite => !sprite.Exists());
            Sprites.RemoveAll(static sprite => !sprite.Exists());
            return Sprites.Count > 0;
        }
    }

    internal override void Show(bool isShown)
    {
        for (int i = 0; i < Sprites.Count; i++)
            Sprites[i].GameObject.SetActive(isShown && i < Count);
    }

    internal override void SetLook(float alpha, float scale)
    {
        for (int i = 0; i < Count; i++)
        {
            Sprites[i].Alpha = alpha;
            Sprites[i].Transform.LocalScale = new(scale);
        }
    }
}
