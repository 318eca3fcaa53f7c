using Client.PostProcessing;
using Engine.Rendering.Views;

namespace Client.Fx.Screen;

/// <summary>Keeps the small copy of the picture up to date while an effect shows something of it.</summary>
public sealed class EffectGrabHelper : ScriptComponent
{
    private ImageGrab? _grab;

    public override void OnCreate() => _grab = GameObject.Find("Model Outline Camera")?.GetComponent<ImageGrab>();

    public override void OnEnable() => Camera.RenderFinished += Ask;

    public override void OnDisable()
    {
        Camera.RenderFinished -= Ask;
        SetWish(false);
    }

    private void Ask(Camera camera) => SetWish(true);

    private void SetWish(bool on) => _grab.IfExists()?.EnableGrab = on;
}
