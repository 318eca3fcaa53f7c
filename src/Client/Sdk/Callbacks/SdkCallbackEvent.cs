namespace Client.Sdk.Callbacks;

/// <summary>What a channel's SDK reports to the scripts, which know the numbers by these names.</summary>
[ForScripts(Name = "EU8SDKCallbackEvent")]
public enum SdkCallbackEvent
{
    Login = 0,
    Logout = 1,
    PaiySuc = 2,
    RealName = 3,
    Common = 4,
}
