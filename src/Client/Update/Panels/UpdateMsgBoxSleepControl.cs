using Client.Settings;
using Engine.Device;

namespace Client.Update.Panels;

/// <summary>Keeps the screen on for a while after a panel has come up, and then leaves it to the device, as long as the panel is there.</summary>
public sealed class UpdateMsgBoxSleepControl : ScriptComponent
{
    private int _requestId;

    /// <param name="target">The panel.</param>
    /// <param name="delay">Seconds until the device decides.</param>
    /// <param name="priority">Of the wish to stay on, and then of the device's own setting.</param>
    public static void AddSleepControl(GameObject target, int delay, int priority)
    {
        UpdateMsgBoxSleepControl control = target.AddComponent<UpdateMsgBoxSleepControl>();
        control._requestId = SystemSettingRefresher.Instance.AddRequest();
        SystemSettingRefresher.Instance.SetRequest(control._requestId, priority, Screen.NeverSleep);
        control.StartRoutine(Wait.Then(delay, () => SystemSettingRefresher.Instance.SetRequest(control._requestId, priority, Screen.SystemSleep)));
    }

    public override void OnDestroy() => SystemSettingRefresher.Instance.RemoveRequest(_requestId);
}
