namespace Tools.Plots.Records;

/// <summary>What goes from the screen with a new line. The tools only keep the number; the readers of the files know its meaning.</summary>
public enum PlotClearType
{
    Type0,
    Type1,
    Type2,
}
