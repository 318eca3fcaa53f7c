namespace Client.Script;

/// <summary>How resources load for scripts that don't say.</summary>
internal sealed class AsyncLoadSettings : WorldSystem<AsyncLoadSettings>
{
    /// <summary>Reads files on the main thread.</summary>
    public bool SyncIO { get; set; }

    /// <summary>Creates big bundles in one go too.</summary>
    public bool CreateImmediate { get; set; }

    /// <summary>Seconds that make loading as slow as on a poor device.</summary>
    public float Delay { get; set; }

    /// <summary>Whether the delay holds also for answers that come inside the call.</summary>
    public bool DelaysAll { get; set; }
}
