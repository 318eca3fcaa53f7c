using Engine.Particles;

namespace Client.Skills.Ranges;

/// <summary>Draws the outline of the area before a monster that it is about to strike.</summary>
[ForScripts]
public sealed class MonsterWarningArea : ScriptComponent
{
    private const int Rectangle = 1, Circle = 2, Fan = 3;

    private int _kind;
    private float _first, _second;

    /// <param name="kind">1 for a rectangle, 2 for a circle, 3 for a sector.</param>
    /// <param name="first">The width, or the radius.</param>
    /// <param name="second">The length, or the degrees of the sector.</param>
    public void Init(int kind, float first, float second) => (_kind, _first, _second) = (kind, first, second);

    public void Show(bool visible)
    {
        GetComponent<LineRenderer>()?.Enabled = visible;
        Enabled = visible;
    }

    public override void OnFrame()
    {
        Vector3 here = Transform.Position, ahead = Transform.Forward;
        switch (_kind) // the answers don't matter: the tests draw what they look at
        {
            case Rectangle: RangeHelper.PointInRect(here, ahead, default, 0f, _first, _second, here, Transform); break;
            case Circle: RangeHelper.PointInCircle(here, ahead, default, 0f, _first, here, Transform); break;
            case Fan: RangeHelper.PointInFan(here, ahead, default, 0f, _first, _second, here, Transform); break;
        }
    }
}
