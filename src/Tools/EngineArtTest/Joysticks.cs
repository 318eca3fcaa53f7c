using Client.Actors.Looks;
using Engine.Collisions;
using Tools.Stages;

namespace Tools.EngineArtTest;

/// <summary>Lets somebody walk about a scene that artists measure, by a knob or the keys W, A, S and D, and turns the camera.</summary>
public sealed class Joysticks : StageControls
{
    /// <summary>Metres a second while the knob is pulled, whatever <see cref="StageControls._speed"/> says.</summary>
    private const float KnobSpeed = 10f;

    public CharacterMover? _agent;

    public override void OnFrame()
    {
        if (!_agent.Exists() || !_camController.Exists())
            return;
        bool isMoving = IsDragging;
        foreach (Vector2 direction in HeldDirections)
        {
            _agent.SimpleMove(OnGround(direction) * _speed); // once for each key: two are faster
            isMoving = true;
        }
        if (IsDragging)
            _agent.SimpleMove(OnGround(PulledDirection) * KnobSpeed);
        else
            ReleaseKnob();
        _agent.Transform.Forward = OnGround(new(0f, 1f));
        _agent.GetComponent<ActionComponent>()?.PlayAnimation(isMoving ? "@run01" : "@idle");
    }
}
