using Engine.Rendering.Textures;
using Engine.Scene.Saving;
using Engine.UI.Elements;

namespace Engine.WKit.Widgets;

/// <summary>Shows a whole texture, also one that cameras draw to.</summary>
[ForScripts]
public sealed class WKTexture : WKWidget
{
    [Saved]
    public Texture? Texture { get => field.IfExists(); set => Set(ref field, value); }

    public override Texture? MainTexture => Texture;

    protected override void Fill(UIMesh mesh) => mesh.AddRect(LocalRect, new(0f, 0f, 1f, 1f), Color.WithAlpha(1f));
}
