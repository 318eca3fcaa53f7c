namespace HLVEngine.Patcher;

/// <summary>How one of the patcher's long operations has ended.</summary>
public enum PatcherResult
{
    OK = 0,
    Failed = 1,

    /// <summary>The player didn't want it.</summary>
    Cancel = 2,

    /// <summary>Things have changed meanwhile: everything is to run again from the start.</summary>
    Restart = 3,
}
