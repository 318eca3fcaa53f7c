/*
 * Lets the base class find PlayerWink on the speaker and hold or release its picture; the code
 * here only carries para to and from PlotEyesActionData.
 */
using Client.Actors.Looks;
using Tools.Plots.Records;

namespace Tools.Plots.Events;

/// <summary>Keeps the speaker's eyes on one picture.</summary>
public sealed class PlotEyesAction() : PlotMaterialAnimAction(typeof(PlayerWink))
{
    public override void LoadData(PlotEventData record)
    {
        base.LoadData(record);
        if (record is PlotEyesActionData data)
            para = data.para;
    }

    public override PlotEventData ToData() => new PlotEyesActionData { startTime = startTime, duration = duration, para = para };
}
