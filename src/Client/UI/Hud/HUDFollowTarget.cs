using Engine.Rendering.Views;
using Engine.WKit.Panels;

namespace Client.UI.Hud;

/// <summary>Keeps a widget of the toolkit over a thing of the world.</summary>
[ForScripts]
[LateOrder(AfterCamera)]
public class HUDFollowTarget : HudFollower<HUDFollowTarget>
{
    /// <summary>Kept for scripts that set it; depths follow from the distance.</summary>
    public static float cullZDepth { get => Running.CullDepth; set => Running.CullDepth = value; }

    private Transform? _root;

    public override void OnStart()
    {
        base.OnStart();
        _root = GetComponentInParent<WKRoot>()?.Transform;
    }

    public override void OnLateFrame()
    {
        if (!_root.Exists() || !gameCamera.Exists() || !uiCamera.Exists())
            return;
        if (!target.Exists())
        {
            if (IsShown)
                SetVisible(false); // its target is gone
            return;
        }
        bool isSeen = Look(gameCamera, out Vector3 point);
        if (isSeen && IsShown)
            Place(point, gameCamera, uiCamera);
        OnVisibilityUpdate(isSeen);
    }

    /// <summary>Hears each frame whether the target is in sight.</summary>
    protected virtual void OnVisibilityUpdate(bool shown) { }

    private void Place(Vector3 point, Camera camera, Camera ownCamera)
    {
        Vector4 projected = Vector4.Transform(new Vector4(0f, 0f, -point.Z, 1f), camera.Projection);
        Transform.Position = ownCamera.ViewportToWorldPoint(point);
        Vector3 position = Transform.LocalPosition;
        Transform.LocalPosition = new(MathF.Floor(position.X + 0.5f), MathF.Floor(position.Y + 0.5f), projected.Z / projected.W / _root!.LocalScale.Z);
        Transform.LocalScale = Vector3.One;
    }
}
