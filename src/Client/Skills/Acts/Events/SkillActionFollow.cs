using Client.Fx.Playing;
using Client.Skills.Acts;
using Client.Skills.Acts.Records;
using Client.Skills.Units;

namespace Client.Skills.Strikes;

/// <summary>Lets an object trail behind the performer until the act ends.</summary>
/// <remarks>What moves is a point of the performer's model, which an editor may put elsewhere between two plays.</remarks>
public sealed class SkillActionFollow : SkillPerformEvent
{
    private readonly SkillPerformDataB _data;
    private readonly GameObject? _template;
    private GameObject? _copy;
    private FxFollowingTarget? _follower;

    public SkillActionFollow(SkillPerformDataB data, SkillPreviewActorBuilder owner) : base(data, owner)
    {
        _data = data;
        _template = LoadAsset<GameObject>(data.ObjectName);
        if (FollowPoint is { } point)
            point.LocalPosition = data.Offset;
    }

    protected override IReadOnlySet<SkillWinType> WinTypes => FirstWindow;

    private Transform? FollowPoint => Owner.FindBone("pa_follow");

    public override void OnTrigger()
    {
        RemoveCopy();
        if (!_template.Exists() || FollowPoint is not { } point)
            return;
        _data.Offset = point.LocalPosition;
        _copy = _template.Clone(point);
        _copy.Transform.LocalPosition = Vector3.Zero;
        _copy.Transform.LocalRotation = Quaternion.Identity;
        _copy.Transform.LocalScale = Vector3.One;
        _copy.SetActive(true);
        _follower = point.GameObject.GetOrAddComponent<FxFollowingTarget>();
        _follower.Init(Owner.GetModelObject().Transform, _data.Range, _data.Strength, _data.Offset);
    }

    public override void Stop()
    {
        base.Stop();
        RemoveCopy();
    }

    public override void Release() => RemoveCopy();

    public override SkillPerformEventData? GetData()
    {
        if (_template is null || FollowPoint is not { } point)
            return null;
        if (!_copy.Exists()) // else the point is on its way
            _data.Offset = point.LocalPosition;
        return base.GetData();
    }

    private void RemoveCopy()
    {
        if (_copy is null)
            return;
        _copy.Destroy();
        _copy = null;
        if (!_follower.Exists())
            return;
        _follower.Enabled = false;
        _follower.Transform.LocalPosition = _data.Offset; // where the next play starts from
    }
}
