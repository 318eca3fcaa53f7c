using Engine.Rendering.Views;

namespace Client.UI.Hud;

/// <summary>Keeps an element of a canvas over a thing of the world.</summary>
[ForScripts]
[LateOrder(AfterCamera)]
public sealed class UHUDFollowTarget : HudFollower
{
    public static Camera? gameCamera;
    public static Camera? uiCamera;

    /// <summary>Metres from the camera beyond which the elements are hidden; 0 for none.</summary>
    public static float cullDistance;

    private static readonly ShowBudget Shared = new();

    private protected override ShowBudget Budget => Shared;

    public override void OnCreate() => GUIRoot.GetEUIRoot();

    public override void OnLateFrame()
    {
        if (!target.Exists())
        {
            GameObject.SetActive(false);
            return;
        }
        if (!gameCamera.Exists() || !uiCamera.Exists() || !Look(gameCamera, cullDistance, out Vector3 point) || !IsShown)
            return;
        Transform.Position = uiCamera.ViewportToWorldPoint(point) with { Z = 0f };
        Transform.LocalScale = Vector3.One;
    }
}
