using Client.Actors.Looks;
using Engine.Collisions;

namespace Tools.EngineArtTest.PlayerTest;

/// <summary>Somebody who runs where he is told to, and turns there on the way.</summary>
public sealed class ThirdPersonCharacterForTest : ScriptComponent
{
    /// <summary>Degrees a second while running straight ahead.</summary>
    public float m_MovingTurnSpeed = 360f;

    /// <summary>Degrees a second on the spot, and when the way leads back.</summary>
    public float m_StationaryTurnSpeed = 180f;

    /// <summary>Metres a second at full speed.</summary>
    public float m_MoveSpeedMultiplier = 8f;

    private CharacterMover? _mover;
    private ActionComponent? _action;

    public override void OnStart()
    {
        _mover = GetComponent<CharacterMover>();
        _action = GetComponent<ActionComponent>();
    }

    /// <summary>Runs for the time of this frame.</summary>
    /// <param name="move">Where to, in the world; as fast as it is long. Zero to stand.</param>
    public void Move(Vector3 move)
    {
        Vector3 direction = Transform.InverseTransformDirection(move.Length() > 1f ? move.Normalized() : move);
        float turn = MathF.Atan2(direction.X, direction.Z), speed = Scalar.LerpClamped(m_StationaryTurnSpeed, m_MovingTurnSpeed, Scalar.Clamp01(direction.Z));
        Transform.Rotate(new(0f, speed * turn * Clock.FrameTime, 0f));
        _mover?.SimpleMove(move * m_MoveSpeedMultiplier);
        _action?.PlayAnimation(direction == Vector3.Zero ? "@idle" : "@run01");
    }
}
