/*
 * Changes the face at the trigger, in the way that Type chooses, and resets it in End, whichever
 * way was used.
 */
using Client.Actors.Looks;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Gives the performer another face until the act ends.</summary>
public sealed class SkillFaceEvent(SkillFaceEventData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    protected override void OnTrigger()
    {
        GameObject model = Owner.GetModelObject();
        switch ((FacePart)data.Type)
        {
            case FacePart.Eyes:
                PlayerFaceAnimLua.ApplyFaceData(model, new() { eyes = data.Eyes, controlMouth = false });
                break;
            // Eyes holds the picture of the mouth here: one field serves both parts, and Type
            // decides which is meant.
            case FacePart.Mouth:
                PlayerFaceAnimLua.ApplyFaceData(model, new() { controlEyes = false, mouth = data.Eyes });
                break;
            case FacePart.Named:
                PlayerFaceAnimLua.MakeFace(model, data.FaceName);
                break;
            // No face is applied for another type, so the event marks itself as not showing.
            default:
                IsShowing = false;
                break;
        }
    }

    protected override void End() => PlayerFaceAnimLua.ResetFace(Owner.GetModelObject());
}
