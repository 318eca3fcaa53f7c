namespace HLVEngine.Patcher;

/// <summary>What the patcher is doing.</summary>
public enum UpdateStage
{
    None = 0,
    Check = 1,
    Ask = 2,
    Download = 3,
    Install = 4,

    /// <summary>Another game is updating the same files.</summary>
    Wait = 5,
}
