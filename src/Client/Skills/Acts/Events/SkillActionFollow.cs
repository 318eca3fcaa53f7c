using Client.Fx.Playing;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Lets an object trail behind the performer until the act ends.</summary>
/// <remarks>What moves is a point of the performer's model. An editor may put it elsewhere before the act is played.</remarks>
public sealed class SkillActionFollow : SkillPerformEvent
{
    private readonly SkillActionFollowData _data;
    private readonly GameObject? _template;
    private GameObject? _copy;
    private FxFollowingTarget? _follower;

    public SkillActionFollow(SkillActionFollowData data, SkillPreviewActorBuilder owner) : base(data, owner)
    {
        _data = data;
        _template = LoadAsset<GameObject>(data.ObjectName);
        if (FollowPoint is { } point)
            Change(SkillPreviewActorBuilder.Position, point, data.Offset);
    }

    private Transform? FollowPoint => Owner.FindBone("pa_follow");

    public override SkillPerformEventData? GetData()
    {
        if (_template is null || FollowPoint is not { } point)
            return null;
        if (!IsShowing && Owner.Changes.IsHeldBy(this)) // else the point is on its way, or back in its place
            _data.Offset = point.LocalPosition;
        return base.GetData();
    }

    protected override void OnTrigger()
    {
        if (!_template.Exists() || FollowPoint is not { } point)
            return;
        Change(SkillPreviewActorBuilder.Position, point, _data.Offset);
        _copy = _template.Clone(point);
        (_copy.Transform.LocalPosition, _copy.Transform.LocalRotation, _copy.Transform.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        _copy.SetActive(true);
        _follower = point.GameObject.GetOrAddComponent<FxFollowingTarget>();
        _follower.Init(Owner.GetModelObject().Transform, _data.Range, _data.Strength, _data.Offset);
    }

    protected override void End()
    {
        _copy?.Destroy();
        _copy = null;
        _follower.IfExists()?.Enabled = false;
    }
}
