/*
 * Fills the list with numbered rows, puts a model into the figure's view and gives the labels a
 * font, all once at the start. After that the public methods scroll the list, change the number of
 * tiles together with the stars, or switch the figure's turning on and off, which OnFrame carries
 * out.
 */
using Client.Skills.Acts;
using Client.UI;
using Client.UI.Toolkit;
using Engine.UI.Fonts;
using Engine.WKit.Widgets;

namespace Tools.Stages;

/// <summary>Fills a screen that is made of the widget toolkit alone.</summary>
public sealed class ToolkitStage : ScriptComponent
{
    private const int RowCount = 1000, MostTiles = 10;

    /// <summary>The long list, and what its rows are copies of.</summary>
    public UIBetterGrid? rows;
    public GameObject? row;

    public UIModel? figure;

    /// <summary>The template of the figure.</summary>
    public string person = "";

    public UIList? tiles;
    public UIGmoCache? stars;

    private bool _isTurning;

    public override void OnStart()
    {
        rows!.AddChildList([.. Enumerable.Range(1, RowCount).Select(MakeRow)]);
        if (SkillActFactory.LoadAsset<GameObject>(person) is { } template)
        {
            figure!.modelSceneObject = template.Clone();
            // mModel is read only after modelSceneObject is set; the half turn makes the model
            // face the other way.
            figure.mModel!.Rotation = Quaternion.CreateFromAxisAngle(Axis.Up, MathF.PI);
            // A layer belongs to a single object, so each part needs it, hidden ones too.
            foreach (Transform part in figure.mModel.GetComponentsInChildren<Transform>(includeInactive: true))
                part.GameObject.Layer = Client.Core.GameLayers.UIModel1;
        }
        figure!.modelCamera!.Depth = GUIRoot.GetCamera().Depth + 1f; // over the card that it stands on
        foreach (WKLabel label in GetComponentsInChildren<WKLabel>(includeInactive: true))
            label.Font = Font.Default;
        // A step of 0 adds no tile, but brings the count into range and the stars in line with it.
        Change(0);
    }

    public override void OnFrame()
    {
        // The frame time serves as the angle in radians: one radian a second, a full turn in about
        // 6.3 s.
        if (_isTurning && figure!.mModel.Exists())
            figure.mModel.Rotation *= Quaternion.CreateFromAxisAngle(Axis.Up, Clock.FrameTime);
    }

    public void ShowFirst() => rows!.DragToMakeVisible(0, 8f);

    /// <summary>
    /// Places count from 0, labels from 1: place 999 is the row "1000".
    /// </summary>
    public void ShowLast() => rows!.DragToMakeVisible(RowCount - 1, 8f);

    public void ShowMore() => Change(1);

    public void ShowFewer() => Change(-1);

    public void Turn() => _isTurning = !_isTurning;

    private void Change(int step)
    {
        // At 10 another step up stays at 10, and at 1 a step down stays at 1.
        tiles!.itemCount = Math.Clamp(tiles.itemCount + step, 1, MostTiles);
        tiles.Resize();
        stars!.count = tiles.itemCount;
        stars.GetComponent<Engine.WKit.Layouts.WKGrid>()?.Reposition();
    }

    private Transform MakeRow(int number)
    {
        GameObject made = row!.Clone();
        made.SetActive(true);
        made.GetComponentInChildren<WKLabel>()!.Text = $"{number}";
        return made.Transform;
    }
}
