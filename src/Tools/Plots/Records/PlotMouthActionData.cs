namespace Tools.Plots.Records;

/// <summary>A mouth that keeps one picture of its sheet.</summary>
public sealed class PlotMouthActionData() : PlotActionData(PlotEventType.Mouth)
{
    public float para;
}
