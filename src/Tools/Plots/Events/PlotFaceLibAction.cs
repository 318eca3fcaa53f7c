/*
 * Sets a named expression at the start and resets the face at the end or on a rewind to before the
 * start. Updates do nothing, so a changed faceConfig shows only at the next OnBegin.
 */
using Client.Actors.Looks;
using Tools.Plots.Records;

namespace Tools.Plots.Events;

/// <summary>Puts an expression on the speaker's face that is known by name.</summary>
public sealed class PlotFaceLibAction : PlotActionItem
{
    public string faceConfig = "";

    public override void LoadData(PlotEventData record)
    {
        base.LoadData(record);
        if (record is PlotFaceLibActionData data)
            faceConfig = data.faceConfig;
    }

    public override PlotEventData ToData() => new PlotFaceLibActionData { startTime = startTime, duration = duration, faceConfig = faceConfig };

    public override void OnBegin() => PlayerFaceAnimLua.MakeFace(player, faceConfig);

    public override void OnFinish() => PlayerFaceAnimLua.ResetFace(player);

    public override void OnRewindOut() => OnFinish();

    /// <summary>
    /// OnFinish has reset the face by then and no update sets it again, so this has to.
    /// </summary>
    public override void OnRewindIn() => OnBegin();
}
