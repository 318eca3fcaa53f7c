using Client.Cameras;
using Client.Core;
using Client.Skills.Acts;
using Engine.Rendering.Views;

namespace Client.Skills.Units;

/// <summary>The numbered places on the stage for skills, and the models that stand there to be hit.</summary>
/// <remarks>
/// A place's tens tell its row, 0 to 2, its units the column, 1 to 7. The first three columns belong to the performer's
/// side, the last three to the targets.
/// </remarks>
public sealed class ModelDisplaySlots : WorldSystem<ModelDisplaySlots>
{
    public const float GiantScale = 10f;

    private const string TargetModel = "npc_nazilzl", Idle = "@idle";
    private const int RowLength = 3, GiantLayout = 1, GiantSlot = 17;

    private static readonly string[] Layouts = ["test_position01", "test_position02", "test_position_show"];
    private static readonly int[] AllSlots = [1, 2, 3, 4, 5, 6, 7, 11, 12, 13, 14, 15, 16, 17, 21, 22, 23, 24, 25, 26, 27];
    private static readonly int[] TargetSlots = [5, 6, 7, 15, 16, 17, 25, 26, 27];

    private readonly Dictionary<int, GameObject> _slots = [];
    private readonly Dictionary<int, SkillPreviewActorBuilder> _models = [];
    private readonly List<int> _unitIds = [];
    private GameObject? _layout, _modelsRoot, _effectsRoot;
    private int _layoutIndex;
    private Vector3 _camRootPosition;

    public TargetPickMode PickMode { get; set; }

    /// <summary>For <see cref="TargetPickMode.Mask"/>: a bit for each place of the targets; -1: all.</summary>
    public int TargetMask { get; set; }

    /// <summary>The column or the row that is to be hit, 0 to 2.</summary>
    public int LineIndex { get; set; }

    /// <summary>For <see cref="TargetPickMode.Random"/>: how many.</summary>
    public int RandomCount { get; set; } = 1;

    /// <summary>What the camera follows on a stage with a view of its own; none: the arrangement says where the camera stands.</summary>
    public Transform? Viewpoint { get; set; }

    /// <inheritdoc cref="SkillPreviewActorBuilder.StageTransform"/>
    public Transform? Ground { get; set; }

    /// <summary>Whether one of the places has room for a giant.</summary>
    public bool HasGiant => _layoutIndex == GiantLayout;

    /// <summary>Holds the effects that go with the models; none before the stage is set up.</summary>
    public Transform? EffectsRoot => _effectsRoot.Exists() ? _effectsRoot.Transform : null;

    /// <summary>Sets up the stage with a model on each place of the targets.</summary>
    public void Init()
    {
        if (CameraMgr.Instance?.GetCamera() is { } camera && camera.Transform.Parent is { } rig)
            _camRootPosition = rig.Position;
        LoadLayout();
        CreateModels();
    }

    /// <summary>Takes another arrangement of the places; a wrong number changes nothing.</summary>
    public void SelectLayout(int index)
    {
        if (index == _layoutIndex || index < 0 || index >= Layouts.Length)
            return;
        _layoutIndex = index;
        LoadLayout();
        PlaceModels();
    }

    public bool IsForGiant(int slotId) => HasGiant && slotId == GiantSlot;

    public GameObject? GetSlotObject(int slotId) => _slots.GetValueOrDefault(slotId) is { } slot && slot.Exists() ? slot : null;

    public SkillPreviewActorBuilder? GetSlotModel(int slotId)
        => _models.GetValueOrDefault(slotId) is { } model && model.GetModelObject().Exists() ? model : null;

    /// <summary>Where the whole stage is seen from.</summary>
    public Vector3 GetCamRootPosition() => Viewpoint.Exists() ? Viewpoint.Position : _camRootPosition;

    /// <summary>Those who are to be hit, by their places.</summary>
    public Dictionary<int, SkillPreviewActorBuilder> GetActiveModels()
        => PickTargets().Where(id => GetSlotModel(id) is not null).ToDictionary(id => id, id => _models[id]);

    public void ResetModels(bool playIdle, bool resetPosition)
    {
        foreach (int id in TargetSlots)
        {
            if (GetSlotModel(id) is not { } model)
                continue;
            if (playIdle)
                model.PlayAction(Idle, 0f);
            if (resetPosition)
                model.SetLocalPosition(Vector3.Zero);
        }
    }

    private int[] PickTargets()
    {
        bool isLine = LineIndex is >= 0 and < RowLength;
        return PickMode switch
        {
            TargetPickMode.Mask => SkillActFactory.SelectByMask(TargetSlots, TargetMask) ?? [],
            TargetPickMode.Column when isLine => [.. TargetSlots.Where((_, index) => index % RowLength == LineIndex)],
            TargetPickMode.Row when isLine => [.. TargetSlots.Where((_, index) => index / RowLength == LineIndex)],
            TargetPickMode.Random when RandomCount > 0 && RandomCount <= TargetSlots.Length => PickAtRandom(),
            _ => [],
        };
    }

    private int[] PickAtRandom()
    {
        int[] slots = [.. TargetSlots];
        if (RandomCount < slots.Length)
            Random.Shared.Shuffle(slots);
        return slots[..RandomCount];
    }

    private void LoadLayout()
    {
        _layout?.Destroy();
        _layout = null;
        _slots.Clear();
        if (SkillActFactory.LoadAsset<GameObject>(Layouts[_layoutIndex]) is not { } template)
            return;
        _layout = template.Clone();
        _layout.Transform.Rotation = Quaternion.Identity;
        _layout.SetActive(false);
        GameObject? slots = CommonUtil.FindDeepChild(_layout, "slotRoot");
        foreach (int id in slots is null ? [] : AllSlots)
        {
            if (CommonUtil.FindDeepChild(slots!, $"slot{id}") is { } slot)
                _slots.Add(id, slot);
        }
        if (CommonUtil.FindDeepComponent<Camera>(_layout, "RoleCamera") is { } camera)
        {
            _camRootPosition = camera.Transform.Position;
            CameraMgr.Instance?.SetCameraByCamera(camera);
        }
    }

    private void CreateModels()
    {
        _unitIds.ForEach(id => SkillEditorHelper.Instance.RemoveUnit(id));
        _unitIds.Clear();
        _models.Clear();
        _modelsRoot?.Destroy();
        _effectsRoot?.Destroy();
        _modelsRoot = new("TempModels");
        _effectsRoot = new("TempEffects");
        foreach (int id in TargetSlots.Where(_slots.ContainsKey))
        {
            _unitIds.Add(SkillEditorHelper.Instance.CreateUnit(TargetModel));
            SkillPreviewActorBuilder model = SkillEditorHelper.Instance.GetUnit(_unitIds[^1])!;
            model.SetSlotId(id);
            model.SetRootParent(_modelsRoot.Transform);
            model.SetRootBoneScaleX(-1f);
            _models.Add(id, model);
        }
        PlaceModels();
    }

    private void PlaceModels()
    {
        foreach (int id in TargetSlots)
        {
            if (GetSlotObject(id) is not { } slot || GetSlotModel(id) is not { } model)
                continue;
            model.SetRootPose(slot.Transform.Position, slot.Transform.Rotation);
            model.PlayAction(Idle, 0f);
            model.SetLocalPosition(Vector3.Zero);
            model.SetLocalScale(new(IsForGiant(id) ? GiantScale : 1.4f));
        }
    }
}
