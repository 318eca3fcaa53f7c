using Engine.Device;

namespace Client.Sdk.Android;

/// <summary>What a developer decides about the simulated phone, by a script or in the frame that it draws around the game.</summary>
[ForScripts]
public static class SimulatedPhone
{
    /// <summary>Pixels.</summary>
    internal const int CutOutHeight = 80;

    private static readonly PerWorld<PhoneAnswer> CallAnswer = new();
    private static readonly PerWorld<bool> HasCutOut = new();

    /// <summary>What calls that have an answer get from now on.</summary>
    public static PhoneAnswer Answer { get => CallAnswer.Value; set => CallAnswer.Value = value; }

    /// <summary>Whether the display has a cut-out. The game hears of each change.</summary>
    public static bool HasNotch
    {
        get => HasCutOut.Value;
        set
        {
            HasCutOut.Value = value;
            Messages.Post(SystemInfoBridge.ObjectName, nameof(SystemInfoBridge.OnCheckNotch), DescribeNotch());
        }
    }

    public static bool IsOnMobileData
    {
        get => DeviceInfo.Network == NetworkReach.CarrierData;
        set => DeviceInfo.SimulatedNetwork = value ? NetworkReach.CarrierData : null;
    }

    /// <summary>The player changes to another account in the window of the channel's SDK.</summary>
    public static void SwitchLogin() => SimulatedStore.Current.SwitchLogin();

    /// <summary>The channel's SDK has asked for the player's real name and age.</summary>
    public static void ReportRealName() => SimulatedStore.Current.ReportRealName();

    /// <summary>As phones report it, such as "1_80".</summary>
    internal static string DescribeNotch() => HasCutOut.Value ? $"1_{CutOutHeight}" : "0_0";
}
