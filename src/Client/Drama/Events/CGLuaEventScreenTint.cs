using Client.Lua;
using Engine.WKit.Widgets;

namespace Client.Drama.Events;

/// <summary>Lays a colour over the picture, whose strength changes.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class CGLuaEventScreenTint : CGLuaEvent
{
    public Color tint;

    /// <summary>How strong it is, from 0 to 1, over the seconds.</summary>
    public AnimationCurve mAlphaCurve = new();

    private WKWidget? _sprite;

    protected override (string Name, ScriptValue Value)[] Params => [("color", ScriptValue.Of(tint))];

    /// <summary>Takes what covers the picture; the scripts make it and put it away.</summary>
    [ForScripts]
    public void SetUISprite(WKWidget? sprite) => _sprite = sprite;

    protected override void OnUpdate()
    {
        _sprite.IfExists()?.Alpha = mAlphaCurve.Evaluate(Elapsed);
        if (Elapsed >= mAlphaCurve.EndTime)
            Finish();
    }
}
