namespace Tools.Plots.Records;

/// <summary>Where on the screen the speaker stands. The tools only keep the number; the readers of the files know its meaning.</summary>
public enum PlotLocation
{
    Type0,
    Type1,
    Type2,
}
