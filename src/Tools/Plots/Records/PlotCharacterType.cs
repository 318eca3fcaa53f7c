namespace Tools.Plots.Records;

/// <summary>Who speaks a line. The tools only keep the number; the readers of the files know its meaning.</summary>
public enum PlotCharacterType
{
    Type0,
    Type1,
    Type2,
    Type3,
    Type4,
}
