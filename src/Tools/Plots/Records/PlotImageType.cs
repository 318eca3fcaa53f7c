namespace Tools.Plots.Records;

/// <summary>How the picture behind a line shows. The tools only keep the number; the readers of the files know its meaning.</summary>
public enum PlotImageType
{
    Type0,
    Type1,
    Type2,
}
