using Client.Input;
using Engine.Device;
using Engine.Rendering.Views;
using Engine.UI.Events;

namespace Client.UI.Maps;

/// <summary>The map of the stages: a scene that a finger drags about, with ways between its places.</summary>
/// <remarks>The map lies flat; screen right is +x there and screen up is +z. It may go on for ever to both sides.</remarks>
[ForScripts]
public sealed partial class MainMap : ScriptComponent
{
    private const float ReferenceHeight = 1080f;

    /// <summary>Where <see cref="ResetInit"/> puts the camera, below its parent.</summary>
    public Vector3 Reset_pos;

    /// <summary>What drags move.</summary>
    public Camera? sceneCamera;

    /// <summary>The object of the camera. The higher it is, the further drags go.</summary>
    public GameObject? goCamera;

    /// <summary>Kept for the scripts.</summary>
    public GameObject?[] UI_root = [];

    public float inertia_speed = 0.1f;

    /// <summary>Drags shorter than these pixels don't count.</summary>
    public float inertia_Interval = 0.5f;

    public float inertia_coefficientl = 0.5f;

    /// <summary>What each frame takes off the speed.</summary>
    public float inertia_resistance = 0.5f;

    public bool is_inertia = true;
    public float moveDisScale;

    /// <summary>How wide each panel of an endless map is.</summary>
    public float panel_width;

    /// <summary>How far the camera goes; 0: as far as one likes.</summary>
    public float m_top, m_left, m_right, m_below;

    /// <summary>The panels of an endless map, from left to right.</summary>
    public GameObject?[] m_all_loop_root = [];

    private bool _isDragging;
    private Vector2 _lastPointer; // at the last step of the drag
    private Vector2 _inertia; // along x and z, with its direction
    private int _leftIndex, _rightIndex; // of the panels that lie there now; panel n begins at n widths

    private float DragFactor
        => goCamera.Exists() ? MathF.Max(goCamera.Transform.LocalPosition.Y * moveDisScale / 10000f, 0f) : 0f;

    public override void OnStart()
    {
        ConnectStreamers();
        ResetInit();
        MoveCamera(Vector2.Zero); // into its bounds
    }

    public bool IsPointerOverUIObject(Vector2 screenPoint) => EventSystem.IsElementAt(screenPoint);

    /// <summary>Puts camera and panels to where they begin.</summary>
    public void ResetInit()
    {
        goCamera.IfExists()?.Transform.LocalPosition = Reset_pos;
        (_leftIndex, _rightIndex) = (0, m_all_loop_root.Length - 1);
        for (int i = 0; i < m_all_loop_root.Length; i++)
            PlacePanel(i);
    }

    public override void OnFrame()
    {
        Vector2 pointer = TouchInput.mousePosition;
        bool isPressed = TouchInput.GetMouseButtonDown(0);
        if (TouchInput.touchCount > 1 || ((isPressed || TouchInput.touchCount > 0) && IsPointerOverUIObject(pointer)))
        {
            _isDragging = false;
            return;
        }
        if (isPressed) // also when the end of the last drag was missed
            (_isDragging, _inertia, _lastPointer) = (true, Vector2.Zero, pointer);
        if (_isDragging)
        {
            Vector2 displacement = pointer - _lastPointer;
            bool counts = displacement.Length() > inertia_Interval;
            if (TouchInput.GetMouseButton(0) && counts)
            {
                MoveCamera(-displacement * DragFactor);
                _lastPointer = pointer;
            }
            if (!TouchInput.GetMouseButtonUp(0))
                return;
            if (counts && inertia_coefficientl > 0f)
                _inertia = -displacement * DragFactor / inertia_coefficientl;
            _isDragging = false;
        }
        if (!is_inertia || _inertia == Vector2.Zero)
            return;
        MoveCamera(inertia_speed * _inertia);
        _inertia = new(Slow(_inertia.X), Slow(_inertia.Y));
    }

    private float Slow(float speed) => MathF.CopySign(MathF.Max(MathF.Abs(speed) - inertia_resistance, 0f), speed);

    /// <param name="displacement">Along x and z.</param>
    private void MoveCamera(Vector2 displacement)
    {
        if (!sceneCamera.Exists())
            return;
        Vector3 from = sceneCamera.Transform.LocalPosition;
        displacement *= ReferenceHeight / Math.Max(Screen.Height, 1);
        Vector3 to = new(ClampToMap(from.X + displacement.X, m_left, m_right), from.Y, ClampToMap(from.Z + displacement.Y, m_below, m_top));
        sceneCamera.Transform.LocalPosition = to;
        if (to.X > from.X && to.X > _rightIndex * panel_width)
            ShiftLoopPanel(1);
        else if (to.X <= from.X && to.X < _leftIndex * panel_width)
            ShiftLoopPanel(-1);
    }

    private static float ClampToMap(float position, float least, float most)
        => most != 0f && position >= most ? most : least != 0f && position <= least ? least : position;

    /// <summary>Brings the panel from one end of the row to the other.</summary>
    private void ShiftLoopPanel(int direction)
    {
        _leftIndex += direction;
        _rightIndex += direction;
        PlacePanel(direction > 0 ? _rightIndex : _leftIndex);
    }

    private void PlacePanel(int index)
    {
        int count = m_all_loop_root.Length;
        if (count > 0 && m_all_loop_root[(index % count + count) % count] is { } panel && panel.Exists())
            panel.Transform.LocalPosition = new(index * panel_width, 0f, 0f);
    }
}
