/*
 * Places a marker in front of the performer when the event is made, and spawns the visible area
 * from it at each trigger. The shape picks the template and how Scale is read. GetData goes the
 * other way and turns the marker's place back into the record.
 */
using Client.Fx.Playing;
using Client.Skills.Effects;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Marks the ground red where a skill is going to strike.</summary>
public sealed class WarningAreaPerform : SkillPerformEvent
{
    private static readonly Dictionary<WarningShape, string> Templates = new()
    {
        [WarningShape.Box] = "project_waring_rada_red_box",
        [WarningShape.Circle] = "project_waring_radar_red_360",
        [WarningShape.Sector45] = "project_waring_radar_red_45",
        [WarningShape.Sector90] = "project_waring_radar_red_90",
        [WarningShape.Sector135] = "project_waring_radar_red_135",
        [WarningShape.Sector180] = "project_waring_radar_red_180",
    };

    private readonly WarningAreaPerformData _data;
    private readonly WarningShape _shape;
    private readonly PerformEffectObject _marker = new();
    private GameObject? _area;

    public WarningAreaPerform(WarningAreaPerformData data, SkillPreviewActorBuilder owner) : base(data, owner)
    {
        _data = data;
        _shape = (WarningShape)data.AreaShape;
        // A shape without a template, such as None, gives a null name here.
        _marker.PlaceInFront(LoadAsset<GameObject>(Templates.GetValueOrDefault(_shape)), owner, data.Offset, data.PointC);
    }

    public override void Release()
    {
        base.Release();
        _marker.Release();
    }

    /// <remarks>An editor may have moved the place; the file holds it as the performer sees it.</remarks>
    public override SkillPerformEventData? GetData()
    {
        if (_marker.Marker is { } marker && marker.Exists() && Owner.GetModelObject().Exists())
        {
            Quaternion facing = Quaternion.Inverse(Owner.GetModelObject().Transform.Rotation);
            // Undoes the performer's turn: if he stands at (10, 0, 5), turned by 180 degrees about
            // the up axis, a marker at (10, 0, 2) is (0, 0, -3) away, which is stored as (0, 0,
            // 3), straight ahead.
            _data.Offset = facing.Rotate(marker.Transform.Position - Owner.GetWorldPosition());
            _data.PointC = (marker.Transform.Rotation * facing).ToEuler();
        }
        return base.GetData();
    }

    protected override void OnTrigger()
    {
        _area = _marker.Spawn(lowDetail: false);
        // An area without this component is left unsized and untimed, but _area still holds it, so
        // End destroys it.
        if (_area?.GetComponent<FXTweenProjectorMan>() is not { } mark)
            return;
        mark.SetPosition(_area.Transform.Position);
        if (_shape == WarningShape.Box)
            mark.SetFxSize(_data.Scale.X, _data.Scale.Y);
        else
            mark.SetFxRadius(_data.Scale.X);
        ActorEffect effect = _area.AddComponent<ActorEffect>();
        effect.Init(_data.HoldTime, keepAlive: false);
        effect.Play(EffectLevel);
    }

    protected override void End()
    {
        _area?.Destroy();
        _area = null;
    }
}
