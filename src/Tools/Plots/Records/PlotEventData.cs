namespace Tools.Plots.Records;

/// <summary>An event of a plot as its file holds it.</summary>
public abstract class PlotEventData(PlotEventType type)
{
    public PlotEventType type = type;

    /// <summary>Seconds after the line has appeared.</summary>
    public float startTime;
}
