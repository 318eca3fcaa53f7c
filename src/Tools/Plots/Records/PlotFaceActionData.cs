namespace Tools.Plots.Records;

/// <summary>Eyes and mouth that keep one picture each.</summary>
public sealed class PlotFaceActionData() : PlotActionData(PlotEventType.Face)
{
    public int eyesPara;
    public int mouthPara;
}
