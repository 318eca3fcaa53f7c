/*
 * Gives the base class the mouth's keyword and its default movement.
 */
namespace Client.Actors.Looks;

/// <summary>A mouth that talks from <see cref="PlayerMaterialAnimation.Play"/> to <see cref="PlayerMaterialAnimation.Stop"/>.</summary>
[ForScripts]
public sealed class PlayerSpeak : PlayerMaterialAnimation
{
    public override string GetRenderKeyword() => "mouth";

    public override void InitData()
    {
        m_animationIndex = [0f, 1f, 2f, 3f, 4f, 5f, 2f, 1f];
        m_animationDuration = [0.1f, 0.1f, 0.12f, 0.11f, 0.1f, 0.12f, 0.1f, 0.1f];
        m_animationTimes = [1];
        // With 0 the mouth goes to picture 0 right after the start, until Play sets -1.
        duration = 0f;
        m_animationRate = 0.5f;
    }
}
