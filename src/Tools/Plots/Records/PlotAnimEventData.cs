namespace Tools.Plots.Records;

/// <summary>Movements of the speaker, one after the other.</summary>
public sealed class PlotAnimEventData() : PlotEventData(PlotEventType.Anim)
{
    /// <summary>Names of actions, such as "@greet".</summary>
    public string[] animations = [];
}
