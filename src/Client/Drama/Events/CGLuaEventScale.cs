using Client.Lua;
using Engine.Tweens;

namespace Client.Drama.Events;

/// <summary>Makes somebody larger or smaller.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class CGLuaEventScale : CGLuaEvent
{
    public float scale = 1f;

    /// <summary>Seconds; used up while it runs.</summary>
    public float time = 1f;

    public string id = "";

    protected override (string Name, ScriptValue Value)[] Params =>
        id.Length > 0 ? [("id", id), ("time", time), ("scale", scale)] : throw new InvalidDataException("not set EventScale id," + Name);

    /// <summary>Scales an object in some seconds, however long the event takes.</summary>
    [ForScripts]
    public void Scale(GameObject? target, float size, float seconds)
    {
        if (target.Exists())
            Tween.Scale(target.Transform, new(size), seconds);
    }

    protected override void OnUpdate() => CountDown(ref time);
}
