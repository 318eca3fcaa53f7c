/*
 * Drives two parts of the face from one event. Initialize looks both up on the speaker, OnBegin
 * and UpdateTime hold their pictures, and OnFinish or a rewind to before the start puts both back
 * on their default picture.
 */
using Client.Actors.Looks;
using Tools.Plots.Records;

namespace Tools.Plots.Events;

/// <summary>Keeps the speaker's eyes and mouth on one picture each.</summary>
public sealed class PlotFaceAction : PlotActionItem
{
    public int eyesPara; // pictures by their places in the sheets
    public int mouthPara;

    private PlayerWink? _eyes;
    private PlayerSpeak? _mouth;

    public override void LoadData(PlotEventData record)
    {
        base.LoadData(record);
        if (record is PlotFaceActionData data)
            (eyesPara, mouthPara) = (data.eyesPara, data.mouthPara);
    }

    public override PlotEventData ToData()
        => new PlotFaceActionData { startTime = startTime, duration = duration, eyesPara = eyesPara, mouthPara = mouthPara };

    public override void Initialize() => (_eyes, _mouth) = (player!.GetComponent<PlayerWink>(), player.GetComponent<PlayerSpeak>());

    public override void OnBegin()
    {
        PlotMaterialAnimAction.Hold(_eyes, eyesPara);
        PlotMaterialAnimAction.Hold(_mouth, mouthPara);
    }

    /// <summary>
    /// Holding again picks up numbers changed since OnBegin, and takes the pictures back after
    /// OnFinish, as OnRewindIn is not overridden here.
    /// </summary>
    public override void UpdateTime(float elapsed) => OnBegin();

    public override void OnFinish()
    {
        PlotMaterialAnimAction.Release(_eyes);
        PlotMaterialAnimAction.Release(_mouth);
    }

    public override void OnRewindOut() => OnFinish();
}
