namespace Client.Sdk.Android;

/// <summary>How a call to the simulated phone ends.</summary>
[ForScripts]
public enum PhoneAnswer
{
    Success,
    Failure,

    /// <summary>The player closes the window that the call has opened.</summary>
    Cancel,
}
