using System.Collections;
using Client.Settings;
using Engine.Device;

namespace Client.Update.Panels;

/// <summary>Keeps the screen on for a while after a panel has come up, and then leaves it to the device, as long as the panel is there.</summary>
public sealed class UpdateMsgBoxSleepControl : ScriptComponent
{
    private int _firstRequestId, _secondRequestId; // 0: none

    /// <inheritdoc cref="AddSleepControl(GameObject, int, int, int)"/>
    public static void AddSleepControl(GameObject target, int delay, int priority) => AddSleepControl(target, delay, priority, priority);

    /// <param name="target">The panel.</param>
    /// <param name="delay">Seconds.</param>
    /// <param name="priority">Of the wish to stay on.</param>
    /// <param name="afterPriority">Of the wish that the device decides.</param>
    public static void AddSleepControl(GameObject target, int delay, int priority, int afterPriority)
    {
        UpdateMsgBoxSleepControl control = target.AddComponent<UpdateMsgBoxSleepControl>();
        control._firstRequestId = Request(priority, Screen.NeverSleep);
        control.StartRoutine(control.LetSleep(delay, afterPriority));
    }

    public override void OnDestroy()
    {
        SystemSettingRefresher.Instance.RemoveRequest(_firstRequestId);
        SystemSettingRefresher.Instance.RemoveRequest(_secondRequestId);
    }

    private static int Request(int priority, int sleepTimeout)
    {
        int id = SystemSettingRefresher.Instance.AddRequest();
        SystemSettingRefresher.Instance.SetRequest(id, priority, sleepTimeout);
        return id;
    }

    private IEnumerator LetSleep(int delay, int priority)
    {
        yield return Wait.Seconds(delay);
        SystemSettingRefresher.Instance.RemoveRequest(_firstRequestId);
        _secondRequestId = Request(priority, Screen.SystemSleep);
    }
}
