/*
 * Hands the texture over once, at the start, so a later change of the field doesn't reach the
 * widget.
 */
using Engine.Rendering.Textures;
using Engine.WKit.Widgets;

namespace Client.Fx.Screen;

/// <summary>Shows a texture as the portrait of the character panel.</summary>
[ForScripts]
public sealed class RTT : ScriptComponent
{
    private const string Portrait = "Charactor/SubPanel_Char/Img_Char";

    public Texture? pic;

    public override void OnStart()
    {
        // A missing root, child or widget leads to the warning; a null picture is still assigned.
        if (GameObject.Find("UI Root(2D)")?.Transform.Find(Portrait)?.GetComponent<WKTexture>() is { } portrait)
            portrait.Texture = pic;
        else
            Log.Warning($"there is no {Portrait} to show a picture", this);
    }
}
