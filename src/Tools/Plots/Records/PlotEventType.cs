namespace Tools.Plots.Records;

/// <summary>What an event of a plot does. Records hold the number.</summary>
public enum PlotEventType
{
    Anim,
    Eyes,
    Mouth,
    Face,
    Effect,
    FaceLib,
    SpeakOnSide,
}
