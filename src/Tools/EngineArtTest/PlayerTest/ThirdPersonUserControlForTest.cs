using Client.Input;
using Engine;
using Engine.Rendering.Views;

namespace Tools.EngineArtTest.PlayerTest;

/// <summary>Lets the stick on the screen steer the <see cref="ThirdPersonCharacterForTest"/> on the same object, as the main camera sees it.</summary>
public sealed class ThirdPersonUserControlForTest : ScriptComponent
{
    /// <summary>None: others steer, through <see cref="MoveBy"/>.</summary>
    public InputManager? m_InputManager;

    private Transform? _camera;
    private ThirdPersonCharacterForTest? _character;

    private TouchJoystick? Stick => m_InputManager.Exists() && m_InputManager.Joystick.Exists() ? m_InputManager.Joystick : null;

    public override void OnStart()
    {
        _camera = Camera.Main?.Transform;
        if (_camera is null)
            Log.Warning("Warning: no main camera found. Third person character needs a Camera tagged \"MainCamera\", for camera-relative controls.", this);
        _character = GetComponent<ThirdPersonCharacterForTest>();
        Init();
    }

    /// <summary>Listens to the stick.</summary>
    public void Init()
    {
        Stick?.onMove.AddListener(OnJoyMove);
        Stick?.onMoveEnd.AddListener(OnJoyMoveEnd);
    }

    public override void OnDisable()
    {
        Stick?.onMove.RemoveListener(OnJoyMove);
        Stick?.onMoveEnd.RemoveAllListeners();
    }

    public void OnJoyMove(Vector2 axis) => MoveBy(axis.X, axis.Y);

    public void OnJoyMoveEnd() => MoveBy(0f, 0f);

    /// <param name="h">To the right.</param>
    /// <param name="v">Ahead.</param>
    public void MoveBy(float h, float v)
        => _character?.Move(_camera.Exists() ? v * _camera.Forward.Flat().Normalized() + h * _camera.Right : v * Axis.Forward + h * Axis.Right);
}
