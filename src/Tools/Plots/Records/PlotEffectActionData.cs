namespace Tools.Plots.Records;

/// <summary>An effect on the speaker or in front of the screen.</summary>
public sealed class PlotEffectActionData() : PlotActionData(PlotEventType.Effect)
{
    /// <summary>The template's number in the sheet of resources.</summary>
    public int effectResId;

    /// <summary>The part of the speaker that carries it.</summary>
    public string bindPoint = "";

    public bool onUi;
}
