namespace Client.PostProcessing.Grading;

/// <summary>The edge length of the LUT that the settings make.</summary>
public enum LutPrecision
{
    Normal = 16,
}
