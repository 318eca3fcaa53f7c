namespace Client.UI.Recording;

/// <summary>How a group of interface elements lay at some time.</summary>
public sealed class TransformDataList
{
    public int id;
    public List<TransformData> list = [];
}
