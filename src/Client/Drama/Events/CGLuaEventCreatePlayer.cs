namespace Client.Drama.Events;

/// <summary>Brings somebody on.</summary>
public class CGLuaEventCreatePlayer : CGLuaEvent
{
    public string id = "";
    public int resourceID;

    /// <summary>Where he starts.</summary>
    public Transform? initPos;

    public float scale = 1f;
    public bool hide;

    public override void OnDrawGizmos() => DrawLineTo(initPos);
}
