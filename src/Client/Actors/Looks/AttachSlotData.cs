namespace Client.Actors.Looks;

/// <summary>A place on a previewed model at which another one can be attached.</summary>
public sealed class AttachSlotData
{
    public int index;
    public float x;
    public float y;
    public float z;
    public int monsterID;
}
