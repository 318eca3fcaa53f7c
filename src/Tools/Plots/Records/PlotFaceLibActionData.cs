namespace Tools.Plots.Records;

/// <summary>An expression that is known by name.</summary>
public sealed class PlotFaceLibActionData() : PlotActionData(PlotEventType.FaceLib)
{
    public string faceConfig = "";
}
