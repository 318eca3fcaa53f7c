namespace Client.UI.Recording;

/// <summary>Brings a panel's elements back to layouts that were recorded when it was made.</summary>
[ForScripts]
public sealed class GUIRecorder : ScriptComponent
{
    [NotForScripts]
    public List<TransformDataList>? list_record;

    /// <summary>The layout that was restored last, from 1.</summary>
    [NotForScripts]
    public int current = 1;

    public int GetRecordCnt() => list_record?.Count ?? 0;

    public int GetCurrent() => current;

    /// <summary>Restores a layout, from 1.</summary>
    public void ReSetAllChild(int number)
    {
        if (number <= 0 || number > GetRecordCnt())
        {
            Log.Warning($"没有找到存档{number}");
            return;
        }
        current = number;
        list_record![number - 1].list.ForEach(static data => data.Restore());
        Log.Info($"读取存档{number}成功");
    }
}
