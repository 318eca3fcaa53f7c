using System.Collections;
using Client.UI;
using Client.Update.Program;

namespace Client.Update.Panels;

/// <summary>Asks the player something before the scripts and their screens are there.</summary>
public static class UpdateMessageBox
{
    /// <summary>Shows a box; ends when the player has answered.</summary>
    public static IEnumerator Pop(string message, MsgBoxType type, UpdateMessageBoxRecord? record = null)
    {
        MessagePanel panel = MessagePanel.Show(UpdateFlow.Instance.GetText("update tips"), message, Labels(type));
        while (panel.Exists() && panel.Answer is null)
            yield return null;
        if (record is not null)
            record.value = panel.Answer is { } index ? Results(type)[index] : MsgBoxResult.None;
    }

    private static string[] Labels(MsgBoxType type)
    {
        string[] keys = type switch
        {
            MsgBoxType.YesNo => ["yes", "no"],
            MsgBoxType.OKCancel => ["determine", "cancel"],
            _ => ["determine"],
        };
        return Array.ConvertAll(keys, UpdateFlow.Instance.GetText);
    }

    private static MsgBoxResult[] Results(MsgBoxType type) => type switch
    {
        MsgBoxType.YesNo => [MsgBoxResult.Yes, MsgBoxResult.No],
        MsgBoxType.OKCancel => [MsgBoxResult.OK, MsgBoxResult.Cancel],
        _ => [MsgBoxResult.OK],
    };
}
