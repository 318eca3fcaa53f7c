using Client.Core;
using Engine.UI.Controls;
using Engine.UI.Elements;

namespace Tools.TouchTest;

/// <summary>The controls of a <see cref="TouchScene"/>: the model, and the act for each part of it.</summary>
public sealed class TouchPanel : ScriptComponent
{
    private readonly List<GameObject> _rows = [];

    public TouchScene? scene;

    /// <summary>Shows the model's name.</summary>
    public Text? model;

    /// <summary>What is copied for each part, with the texts "part" and "act" and the buttons "previous" and "next". It stays hidden itself.</summary>
    public GameObject? row;

    /// <summary>Says that nothing of the model can be touched.</summary>
    public GameObject? nothing;

    /// <summary>Says what has become of the last saving, until something else is chosen.</summary>
    public Text? saved;

    /// <summary>From row to row, in units of the interface.</summary>
    public float rowHeight = 60f;

    public override void OnStart()
    {
        if (scene.Exists())
            ShowModel(Array.IndexOf(scene.Players, scene.PlayerName));
    }

    public void ShowNextModel() => ShowModel(scene!.PlayerIndex + 1);

    public void ShowPreviousModel() => ShowModel(scene!.PlayerIndex - 1);

    public void Save()
    {
        if (scene.Exists())
            saved?.Content = scene.SaveExcel() ? "Saved" : "Not saved: see the log";
    }

    private void ShowModel(int index)
    {
        if (!scene.Exists() || scene.Players.Length == 0)
            return;
        scene.PlayerIndex = Wrap(index, scene.Players.Length);
        scene.PlayerName = scene.Players[scene.PlayerIndex];
        scene.LoadPlayer();
        model?.Content = scene.PlayerName;
        saved?.Content = "";
        _rows.ForEach(static old => old.Destroy());
        _rows.Clear();
        foreach (Pair<string, int> select in scene.ActSelects)
            AddRow(select);
        nothing.IfExists()?.SetActive(_rows.Count == 0);
    }

    private void AddRow(Pair<string, int> select)
    {
        if (!row.Exists())
            return;
        GameObject made = row.Clone(row.Transform.Parent);
        made.Name = select.first!;
        made.Transform.LocalPosition -= Axis.Up * (rowHeight * _rows.Count);
        made.SetActive(true);
        _rows.Add(made);
        CommonUtil.FindChild<Text>(made, "part")?.Content = select.first!;
        Text? shown = CommonUtil.FindChild<Text>(made, "act");
        Show();
        CommonUtil.FindChild<Button>(made, "previous")?.OnClick.AddListener(() => Choose(-1));
        CommonUtil.FindChild<Button>(made, "next")?.OnClick.AddListener(() => Choose(1));

        void Choose(int step)
        {
            select.second = Wrap(select.second + 1 + step, scene!.Acts.Length + 1) - 1; // -1 is "no act"
            scene.TouchAction[select.first!] = select.second < 0 ? "" : scene.Acts[select.second];
            saved?.Content = "";
            Show();
        }

        void Show() => shown?.Content = scene!.TouchAction[select.first!] is { Length: > 0 } act ? act : "—";
    }

    private static int Wrap(int index, int count) => (index % count + count) % count;
}
