using Client.Cameras;
using Client.Cameras.Previews;
using Client.Core;
using Client.Skills.Acts;
using Client.Skills.Units;
using Client.UI;
using Engine.UI.Controls;
using Engine.UI.Elements;
using Tools.SkillPreview.Units;
using Tools.Stages;

namespace Tools.SkillPreview.Stage;

/// <summary>Sets the stage for skills: its ground and light, who casts, whom it meets, and the panel.</summary>
/// <remarks>
/// Skills meet either opponents, which reel, are pushed and carry buffs, or the dummies of <see cref="ModelDisplaySlots"/>,
/// which stand on all places of the targets and show what acts do to many.
/// </remarks>
public sealed class PreviewStage : ScriptComponent
{
    private const int Rows = 3, Columns = 7, RowStep = 10; // as the places are numbered
    private const int PlayerSlot = 13, FirstTargetColumn = 5;

    private static readonly Color Chosen = new Color32(0xf2, 0xbf, 0x62, 0xff), Other = new Color32(0x1d, 0x2b, 0x36, 0xd0);
    private static readonly Color ChosenText = new Color32(0x1d, 0x2b, 0x36, 0xff), OtherText = new Color32(0xf8, 0xef, 0xdd, 0xff);

    private readonly List<GameObject> _marks = [];
    private PlayerCamController? _eye;
    private GameObject? _panel;
    private Aim _aim;
    private int _layout;

    /// <summary>Who casts.</summary>
    public SkillUnitDesc player = new();

    /// <summary>Whom it meets: one for each row of places.</summary>
    public List<SkillUnitDesc> opponents = [];

    private enum Aim
    {
        Opponents,
        Everybody,
        Column,
        Row,
        AtRandom,
    }

    private static ModelDisplaySlots Slots => ModelDisplaySlots.Instance;

    public override void OnStart()
    {
        StageOpener.SetAir();
        GameObject? stand = SkillActFactory.LoadAsset<GameObject>("arts/skill/place")?.Clone();
        _eye = stand?.GetComponentInChildren<PlayerCamController>();
        SkillPreviewActorBuilder.StageTransform = stand?.Transform.Find("Scenery");
        Slots.Viewpoint = _eye?.Transform;
        Slots.Init();
        _panel = SkillActFactory.LoadAsset<GameObject>("arts/ui/skill_stage")?.Clone(GUIRoot.GetEUIRootObj().Transform);
        _panel?.GetComponent<SkillJoysticks>()?._camController = _eye;
        Bind("places", SelectLayout);
        Bind("targets", index => AimAt((Aim)index));
        Bind("camera", index => Highlight("camera", index)); // the stick does the rest
        Highlight("camera", 0);
        SelectLayout(0);
        CallLater(LookAtStage, 0f); // the eye opens with the next frame
    }

    private void SelectLayout(int index)
    {
        _layout = index;
        Slots.SelectLayout(index);
        if (_eye.Exists())
            CameraMgr.Instance?.ChangeCameraParentTransform(_eye.Transform); // the place has a view of its own
        ShowMarks();
        StandAt(SkillPlaySceneHelper.Instance.SetMainUnit(player), PlayerSlot);
        LookAtStage();
        AimAt(_aim);
    }

    /// <summary>Chooses whom the acts meet. Choosing a column or a row again takes the next one.</summary>
    private void AimAt(Aim aim)
    {
        Slots.LineIndex = aim == _aim ? (Slots.LineIndex + 1) % Rows : 0;
        _aim = aim;
        Slots.PickMode = aim switch
        {
            Aim.Column => TargetPickMode.Column,
            Aim.Row => TargetPickMode.Row,
            Aim.AtRandom => TargetPickMode.Random,
            _ => TargetPickMode.Mask,
        };
        Slots.TargetMask = aim == Aim.Everybody ? -1 : 0;
        Slots.RandomCount = 3;
        ShowTargets();
        Highlight("places", _layout);
        Highlight("targets", (int)_aim);
    }

    private void ShowTargets()
    {
        foreach (SkillPreviewPlayer gone in SkillPlaySceneHelper.Instance.GetUnits())
            gone.Release();
        for (int row = 0; row < Rows; row++)
        {
            for (int column = FirstTargetColumn; column <= Columns; column++)
                Slots.GetSlotModel(row * RowStep + column)?.SetRootActive(_aim != Aim.Opponents);
            if (_aim == Aim.Opponents && row < opponents.Count)
                ShowOpponent(SkillPlaySceneHelper.Instance.AddMonster(opponents[row]), row);
        }
        if (SkillPreviewActorBuilder.StageTransform is { } ground && ground.Exists()) // whoever takes his place moves it
            (ground.Position, ground.Rotation) = (Vector3.Zero, Quaternion.Identity);
    }

    /// <summary>In front, unless a giant can stand further back.</summary>
    private static void ShowOpponent(SkillPreviewPlayer opponent, int row)
    {
        int back = row * RowStep + Columns;
        bool isGiant = Slots.IsForGiant(back);
        StandAt(opponent, isGiant ? back : row * RowStep + FirstTargetColumn);
        if (isGiant)
            opponent.SetLocalScale(new(ModelDisplaySlots.GiantScale));
    }

    private void ShowMarks()
    {
        _marks.ForEach(static mark => mark.Destroy());
        _marks.Clear();
        if (SkillActFactory.LoadAsset<GameObject>("arts/skill/mark") is not { } template)
            return;
        for (int row = 0; row < Rows; row++)
        {
            for (int column = 1; column <= Columns; column++)
            {
                if (Slots.GetSlotObject(row * RowStep + column) is not { } slot)
                    continue;
                GameObject mark = template.Clone(SkillPreviewActorBuilder.StageTransform);
                mark.Transform.LocalPosition = slot.Transform.Position + template.Transform.LocalPosition;
                _marks.Add(mark);
            }
        }
    }

    /// <summary>Looks past whoever casts to the targets, one of whom may be a giant.</summary>
    private void LookAtStage()
    {
        if (!_eye.Exists() || _eye.cameraController is not { } view || SkillPlaySceneHelper.Instance.GetMainUnit() is not { } main)
            return;
        bool isWide = Slots.HasGiant;
        view.target = main.GetModelTransform();
        view.targetOffset = isWide ? new(6f, 5.7f, 0f) : new(1.6f, 1f, 0f);
        view.autoRotate = false;
        float further = StageView.Further();
        view.maxFollowDistance = 24f * further;
        view.defaultFollowDistance = (isWide ? 22f : 9f) * further;
        (view.targetYaw, view.targetPitch) = isWide ? (215f, 5f) : (238f, 20f);
        view.ForcePosition();
    }

    private static void StandAt(SkillPreviewPlayer unit, int slotId)
    {
        if (Slots.GetSlotObject(slotId) is { } slot)
            unit.SetRootPose(slot.Transform.Position, slot.Transform.Rotation);
    }

    private void Bind(string group, Action<int> choose)
    {
        foreach ((int index, Button button) in ButtonsOf(group).Index())
            button.OnClick.AddListener(() => choose(index));
    }

    private void Highlight(string group, int chosen)
    {
        foreach ((int index, Button button) in ButtonsOf(group).Index())
        {
            button.GetComponent<Image>()?.Color = index == chosen ? Chosen : Other;
            button.GetComponentInChildren<Text>()?.Color = index == chosen ? ChosenText : OtherText;
        }
    }

    private Button[] ButtonsOf(string group)
        => _panel.Exists() && CommonUtil.FindChild(_panel, group) is { } found ? found.GetComponentsInChildren<Button>() : [];
}
