using Tools.Plots.Records;

namespace Tools.Plots.Events;

/// <summary>An event that lasts for some time.</summary>
public abstract class PlotActionItem : PlotEvent
{
    /// <summary>In seconds.</summary>
    public float duration = 5f;

    public override void LoadData(PlotEventData record)
    {
        base.LoadData(record);
        if (record is PlotActionData action)
            duration = action.duration;
    }
}
