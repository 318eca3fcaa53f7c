using Engine.WKit.Widgets;

namespace Client.UI.Toolkit;

/// <summary>A widget that shows nothing itself but carries an effect or a model, which comes and goes with it.</summary>
/// <remarks>What it carries is drawn in the order of its own materials' queues; the toolkit's draw calls have 3000 and up.</remarks>
[ForScripts]
public class UIParticle : WKWidget
{
    public Transform? mModel;

    public override GameObject? modelSceneObject
    {
        get => mModel.Exists() ? mModel.GameObject : null;
        set
        {
            LeavePanel(); // the next frame joins one again
            mModel = value?.Transform;
            value?.SetActive(IsActiveAndEnabled);
        }
    }

    public override bool IsLayerChanglable => true;

    public override void OnEnable()
    {
        base.OnEnable();
        modelSceneObject?.SetActive(true);
    }

    public override void OnDisable()
    {
        base.OnDisable();
        modelSceneObject?.SetActive(false);
    }

    public override void OnAnchor()
    {
        base.OnAnchor();
        mModel.IfExists()?.Position = Transform.Position;
    }

    public override void OnFrame() => JoinPanel();

    public override void OnPause(bool isPaused)
    {
        if (!isPaused)
            MarkChanged();
    }
}
