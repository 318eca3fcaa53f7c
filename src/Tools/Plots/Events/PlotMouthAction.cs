/*
 * Names PlayerSpeak as the part whose picture the base class holds and releases, and carries para
 * to and from PlotMouthActionData; other records leave para unchanged.
 */
using Client.Actors.Looks;
using Tools.Plots.Records;

namespace Tools.Plots.Events;

/// <summary>Keeps the speaker's mouth on one picture.</summary>
public sealed class PlotMouthAction() : PlotMaterialAnimAction(typeof(PlayerSpeak))
{
    public override void LoadData(PlotEventData record)
    {
        base.LoadData(record);
        if (record is PlotMouthActionData data)
            para = data.para;
    }

    public override PlotEventData ToData() => new PlotMouthActionData { startTime = startTime, duration = duration, para = para };
}
