namespace Client.Actors.Looks;

/// <summary>A bone that is turned on top of its animation. It also keeps still under the turns where nothing animates it.</summary>
internal sealed class BentBone(Transform bone)
{
    private readonly Quaternion _start = bone.LocalRotation;
    private Quaternion _animated = bone.LocalRotation;
    private Quaternion _left = bone.LocalRotation; // how the last turn left it

    public Transform Bone => bone;

    /// <summary>Takes the last turn back, unless an animation has posed the bone since.</summary>
    public void Straighten()
    {
        if (!bone.Exists())
            return;
        if (bone.LocalRotation == _left)
            bone.LocalRotation = _animated;
        else
            _animated = bone.LocalRotation;
    }

    /// <summary>Goes back to how the bone stood at first.</summary>
    public void GoToStart() => bone.IfExists()?.LocalRotation = _start;

    /// <summary>Says that it has been turned.</summary>
    public void Note()
    {
        if (bone.Exists())
            _left = bone.LocalRotation;
    }
}
