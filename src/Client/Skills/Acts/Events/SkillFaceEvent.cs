using Client.Actors.Looks;
using Client.Skills.Acts.Records;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Gives the performer another face until the act ends.</summary>
public sealed class SkillFaceEvent(SkillFaceEventData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private const int Eyes = 1, Mouth = 2, Named = 3;

    protected override IReadOnlySet<SkillWinType> WinTypes => FirstWindow;

    public override void OnTrigger()
    {
        GameObject model = Owner.GetModelObject();
        if (data.Type == Named)
            PlayerFaceAnimLua.MakeFace(model, data.FaceName);
        else if (data.Type is Eyes or Mouth)
            PlayerFaceAnimLua.ApplyFaceData(model, new() { controlEyes = data.Type == Eyes, eyes = data.Eyes, controlMouth = data.Type == Mouth, mouth = data.Eyes });
    }

    public override void Stop()
    {
        base.Stop();
        Release();
    }

    public override void Release()
    {
        if (IsTriggered)
            PlayerFaceAnimLua.ResetFace(Owner.GetModelObject());
    }
}
