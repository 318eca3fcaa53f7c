using Engine.Collisions;
using Engine.Rendering;

namespace Engine.Input;

/// <summary>Tells components that the left mouse button, or the first finger, went down and up on a collider of their object.</summary>
internal static class ColliderClicks
{
    private static GameObject? _pressed;

    /// <summary>Runs in frames in which the button changed.</summary>
    public static void Tell(bool wentDown, bool wentUp)
    {
        if (wentDown)
        {
            _pressed = FindTarget();
            Tell(component => component.OnMouseDown());
        }
        if (!wentUp)
            return;
        Tell(component => component.OnMouseUp());
        _pressed = null;
    }

    private static void Tell(Action<ScriptComponent> call)
    {
        if (!_pressed.Exists())
            return;
        foreach (ScriptComponent component in _pressed.GetComponents<ScriptComponent>())
        {
            if (component.IsActiveAndEnabled)
                component.Guard(() => call(component));
        }
    }

    /// <summary>The first thing under the pointer that the topmost camera sees.</summary>
    private static GameObject? FindTarget()
    {
        foreach (Camera camera in Camera.All.Reverse())
        {
            if (camera.TargetTexture.Exists() || !camera.PixelRect.Contains(UserInput.MousePosition))
                continue;
            Ray ray = camera.ScreenPointToRay(new(UserInput.MousePosition, 0f));
            if (Physics.RayCast(ray, out RayHit hit, camera.FarPlane, Physics.DefaultLayers & camera.CullingMask))
                return hit.Collider?.GameObject;
        }
        return null;
    }
}
