/*
 * Turns the pointer's state in each frame into camera moves, building drags and taps. OnFrame
 * drops the gesture while the status is Forced, the camera glides or a touch lies on the
 * interface. Otherwise two touches go to Pinch, and fewer run through Press, Drag and Release; the
 * wheel is read after either. Drag and Tap depend on what Press has set: without _isPressed
 * neither happens, and a drag rules out the tap.
 */
using Client.Input;
using Client.Lua;
using Client.Worlds.Ground;
using Engine.Collisions;
using Engine.Input;
using Engine.UI.Events;

namespace Client.Worlds.City;

/// <remarks>Touches and the mouse: one finger pans, taps and drags, two fingers or the wheel zoom.</remarks>
public sealed partial class MainCity
{
    private const string GroundTag = "Ground";

    /// <summary>How far a notch of the wheel zooms.</summary>
    private const float WheelScale = 200f;

    private bool _isPressed, _isDragging;
    private Vector2 _panPosition, _pointerPosition;
    private Building? _dragged;
    private Vector3 _grabOffset; // from the building to where it was taken hold of

    private static Vector2 Pointer => TouchInput.mousePosition;

    /// <summary>Whether the ground has been taken hold of: then it follows each pixel, also across buttons.</summary>
    private bool HasHold => holdsGround && _isDragging;

    public override void OnFrame()
    {
        // A mouse is checked against the interface only in the frame of its press, a finger in
        // each frame unless it holds the ground.
        bool isTouched = TouchInput.GetMouseButtonDown(0) || (TouchInput.touchCount > 0 && !HasHold);
        if (!sceneCamera.Exists() || Status == BuildStatus.Forced || cameraTP?.IsPlaying == true || (isTouched && IsPointerOverUIObject(Pointer)))
        {
            _isPressed = _isDragging = false;
            return;
        }
        if (TouchInput.touchCount >= 2)
            Pinch(TouchInput.GetTouch(0), TouchInput.GetTouch(1));
        else
        {
            // The distance counts from the last step handled, so without a hold each further step
            // must exceed dragJudge again. Smaller movements add up, as both stored positions stay
            // until then.
            if (TouchInput.GetMouseButtonDown(0))
                Press();
            else if (_isPressed && TouchInput.GetMouseButton(0) && Vector2.Distance(Pointer, _pointerPosition) > (HasHold ? 0f : dragJudge))
                Drag();
            if (TouchInput.GetMouseButtonUp(0))
                Release();
        }
        float wheel = UserInput.GetAxis("Mouse ScrollWheel");
        if (wheel != 0f)
            ZoomCamera(CameraTransform.Forward, wheel * WheelScale * zoomScale * PixelScale);
    }

    /// <summary>Whether something of the interface lies at a point of the screen.</summary>
    public bool IsPointerOverUIObject(Vector2 position) => EventSystem.Current?.RaycastAll(position).Count > 0;

    private void Pinch(in Touch first, in Touch second)
    {
        // Ends the press, so a finger that stays down afterwards neither pans nor taps until the
        // next press.
        _isPressed = _isDragging = false;
        float before = Vector2.Distance(first.Position - first.Movement, second.Position - second.Movement);
        float now = Vector2.Distance(first.Position, second.Position);
        if (holdsGround)
        {
            Vector2 middle = (first.Position + second.Position) / 2f, movement = (first.Movement + second.Movement) / 2f;
            Vector3 held = GroundUnder(middle - movement);
            // Fingers going from 100 to 200 pixels apart give 1 - 100 / 200 = 0.5, half the way to
            // the held point; from 200 to 100 gives -1, as far back again. The lower bound of 1
            // avoids a division by zero.
            ZoomCamera(held - CameraTransform.Position, 1f - before / MathF.Max(now, 1f));
            // The zoom has moved the camera, so the middle is looked up again and the view shifted
            // by what is left.
            MoveCamera(sceneCamera, (held - GroundUnder(middle)).Flat());
        }
        else
            ZoomCamera(CameraTransform.Forward, (now - before) * zoomScale * PixelScale);
    }

    private void Press()
    {
        _isPressed = true;
        _isDragging = false;
        _panPosition = _pointerPosition = Pointer;
        _dragged = Status == BuildStatus.Moving && GroundProbe.Raycast<Building>(RayThrough(Pointer)) is { } building && building == SelectBuilding ? building : null;
        // Kept through the drag, so that the building doesn't jump to put its root under the
        // pointer.
        if (_dragged is not null)
            _grabOffset = FindGround(out Vector3 ground) && _dragged.goRoot.Exists() ? (ground - _dragged.goRoot.Transform.Position).Flat() : Vector3.Zero;
    }

    private void Drag()
    {
        _isDragging = true;
        _pointerPosition = Pointer;
        if (_dragged.Exists())
        {
            if (Status == BuildStatus.Moving && FindGround(out Vector3 ground))
                _dragged.Move(ground - _grabOffset);
            return;
        }
        if (holdsGround)
            MoveCamera(sceneCamera, (GroundUnder(_panPosition) - GroundUnder(Pointer)).Flat());
        else
        {
            // With a dragDisScale of 50, a camera at height 20 adds 0.1 to the rate. The floor of
            // 0 keeps a pan from running backwards.
            float rate = MathF.Max(dragRate + CameraTransform.Position.Y * dragDisScale / 10000f, 0f);
            Vector2 displacement = (Pointer - _panPosition) * rate * PixelScale;
            MoveCamera(sceneCamera, CameraTransform.Forward.Flat().Normalized() * -displacement.Y - CameraTransform.Right * displacement.X);
        }
        _panPosition = Pointer;
    }

    private void Release()
    {
        if (_isPressed && !_isDragging)
            Tap();
        _isPressed = _isDragging = false;
        _dragged = null;
    }

    private void Tap()
    {
        // Still the point of the press, since only a drag would have changed it.
        Ray ray = RayThrough(_pointerPosition);
        if (Status != BuildStatus.Moving && GroundProbe.Raycast<Building>(ray) is { } building && building != SelectBuilding)
            Choose(building);
        if (GroundProbe.RaycastByTag(ray, GroundTag).GameObject is { } ground)
            ScriptFunction.Call("BuildingOnClickGround", ground.Name);
    }

    private Ray RayThrough(Vector2 point) => sceneCamera!.ScreenPointToRay(new(point, 0f));

    private bool FindGround(out Vector3 point)
    {
        RayHit hit = GroundProbe.RaycastByTag(RayThrough(Pointer), GroundTag);
        point = hit.Point;
        return hit.GameObject is not null;
    }
}
