namespace Client.PostProcessing.Grading;

/// <summary>How many steps of red, green and blue the table of the settings has.</summary>
public enum LutPrecision
{
    Normal = 16,
}
