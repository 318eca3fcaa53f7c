using Engine;
using Tools.Plots.Records;

namespace Tools.Plots.Events;

/// <summary>Something that happens to the speaker while the line of a plot shows.</summary>
public abstract class PlotEvent
{
    /// <summary>On the clock of the plot, in seconds.</summary>
    public float startTime;

    /// <summary>The speaker's model.</summary>
    protected GameObject? player;

    public virtual void SetPlayer(GameObject? model)
    {
        if (!model.Exists())
        {
            Log.Error("when PlotEvent.SetPlayer, player is null");
            return;
        }
        player = model;
        Initialize();
    }

    /// <summary>Takes over what a record says. Of one of another class only the times count.</summary>
    public virtual void LoadData(PlotEventData record) => startTime = record.startTime;

    public abstract PlotEventData ToData();

    /// <summary>Finds what the event needs on a new speaker.</summary>
    public virtual void Initialize() { }

    /// <summary>The clock has come to the start.</summary>
    public abstract void OnBegin();

    /// <summary>The clock has passed the end, or the plot stops.</summary>
    public abstract void OnFinish();

    /// <param name="elapsed">Seconds since the start.</param>
    public virtual void UpdateTime(float elapsed) { }

    /// <summary>The clock was set back to before the start.</summary>
    public virtual void OnRewindOut() { }

    /// <summary>The clock was set back from behind the end.</summary>
    public virtual void OnRewindIn() { }
}
