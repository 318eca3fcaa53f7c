using Engine.Rendering;
using Engine.UI.Elements;

namespace Tools.Levels;

/// <summary>Makes the map of a scene as soon as that is there, and shows it.</summary>
public sealed class MinimapStage : ScriptComponent
{
    public MinimapMaker? maker;
    public RawImage? picture;

    /// <summary>Tells where the map lies in the world.</summary>
    public Text? facts;

    public override void OnStart()
    {
        RenderSettings.Fog = false;
        CallLater(Make, 0.5f); // what moves has found its place by then
    }

    /// <summary>The button calls it.</summary>
    public void Make()
    {
        if (!maker.Exists() || maker.MyCamera is not { } camera)
            return;
        camera.Enabled = true;
        maker.CreateMinimapTex();
        camera.Enabled = false; // the picture stays as it is
        picture?.Texture = maker.mRenderTex;
        facts?.Content = FormattableString.Invariant(
            $"{maker.minimapWidth:0.#} × {maker.minimapHeight:0.#} m   ·   ({maker.startPosTarget.X:0.#}, {maker.startPosTarget.Y:0.#})   ·   {maker.minimapRotation:0.#}°\n{maker.textureFilePath}");
    }
}
