/*
 * Gives the base class the eyes' keyword and an endless default blink.
 */
namespace Client.Actors.Looks;

/// <summary>Eyes that blink now and then.</summary>
[ForScripts]
public sealed class PlayerWink : PlayerMaterialAnimation
{
    public override string GetRenderKeyword() => "eye";

    public override void InitData()
    {
        m_animationIndex = [0f, 1f, 2f, 1f, 0f];
        m_animationDuration = [0.06f, 0.06f, 0.06f, 0.06f, 0.06f];
        // At 0.5 seconds a unit, -4 rests 2 seconds; 2 fits two 0.3-second blinks into 1 second.
        m_animationTimes = [1, -4, 2, -5, 1, -2];
        duration = -1f;
        m_animationRate = 0.5f;
    }
}
