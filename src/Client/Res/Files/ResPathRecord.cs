namespace Client.Res.Files;

/// <summary>A resource of a plot, with a one-line text form for lists.</summary>
public sealed class ResPathRecord
{
    public int id;
    public string resPath = "";
    public string name = "";
    public int cardId;

    public override string ToString() => $"{id},{Path.GetFileNameWithoutExtension(resPath)},{name}";
}
