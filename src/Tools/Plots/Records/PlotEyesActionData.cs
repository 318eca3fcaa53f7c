namespace Tools.Plots.Records;

/// <summary>Eyes that keep one picture of their sheet.</summary>
public sealed class PlotEyesActionData() : PlotActionData(PlotEventType.Eyes)
{
    public float para;
}
