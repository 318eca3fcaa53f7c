namespace Tools.Plots.Records;

/// <summary>Somebody who throws a word in from the side.</summary>
public sealed class PlotSpeakOnSideActionData() : PlotActionData(PlotEventType.SpeakOnSide)
{
    public int contentId; // this and the next two: numbers in the sheets
    public int iconId;
    public int nameId;

    /// <summary>Whether it is the player, with a name and a picture of his own.</summary>
    public bool isHost;

    /// <summary>Whether the line itself hides meanwhile.</summary>
    public bool solo;

    /// <summary>Whether "%s" in the words stands for the player's name.</summary>
    public bool insertHostName;

    public bool hideBlackMask;
}
