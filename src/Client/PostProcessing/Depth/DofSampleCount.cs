namespace Client.PostProcessing.Depth;

/// <summary>How softly <see cref="EasyDof"/> blurs.</summary>
public enum DofSampleCount
{
    Low = 0,
    Medium = 1,
    High = 2,
}
