/*
 * Carries the target's viewport point from the game camera over to the UI camera, and deactivates
 * its own object once the target is gone.
 */
namespace Client.UI.Hud;

/// <summary>Keeps an element of a canvas over a thing of the world.</summary>
[ForScripts]
[LateOrder(AfterCamera)]
public sealed class UHUDFollowTarget : HudFollower<UHUDFollowTarget>
{
    public override void OnCreate() => GUIRoot.GetEUIRoot();

    public override void OnLateFrame()
    {
        if (!target.Exists())
        {
            GameObject.SetActive(false);
            return;
        }
        // The element keeps its last place when a camera is missing.
        if (!gameCamera.Exists() || !uiCamera.Exists() || !Look(gameCamera, out Vector3 point) || !IsShown)
            return;
        Transform.Position = uiCamera.ViewportToWorldPoint(point) with { Z = 0f };
        Transform.LocalScale = Vector3.One;
    }
}
