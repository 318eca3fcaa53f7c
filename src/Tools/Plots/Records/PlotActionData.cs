namespace Tools.Plots.Records;

/// <summary>An event that lasts for some time.</summary>
public abstract class PlotActionData(PlotEventType type) : PlotEventData(type)
{
    /// <summary>In seconds.</summary>
    public float duration;
}
