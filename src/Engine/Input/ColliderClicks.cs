using Engine.Collisions;
using Engine.Rendering.Views;

namespace Engine.Input;

/// <summary>Tells components what the pointer does on the colliders of their object: the mouse, or the first finger.</summary>
internal sealed class ColliderClicks
{
    private readonly List<Camera> _cameras = []; // reused
    private GameObject? _pressed, _under;

    /// <summary>Runs in frames in which the button changed.</summary>
    public void Tell(bool wentDown, bool wentUp)
    {
        if (wentDown)
        {
            _pressed = FindTarget();
            Tell(_pressed, component => component.OnMouseDown());
        }
        if (!wentUp)
            return;
        Tell(_pressed, component => component.OnMouseUp());
        _pressed = null;
    }

    /// <summary>Notices when something else comes under the pointer, because either of them has moved.</summary>
    public void FollowPointer()
    {
        GameObject? found = FindTarget(), left = _under;
        if (found == left)
            return;
        _under = found;
        Tell(left, component => component.OnMouseExit());
        Tell(found, component => component.OnMouseEnter());
    }

    private static void Tell(GameObject? target, Action<ScriptComponent> call)
    {
        if (!target.Exists())
            return;
        foreach (ScriptComponent component in target.GetComponents<ScriptComponent>())
        {
            if (component.IsActiveAndEnabled)
                Guard.Run(component, call);
        }
    }

    /// <summary>The first thing under the pointer that the topmost camera sees.</summary>
    private GameObject? FindTarget()
    {
        Camera.CollectActive(_cameras);
        for (int i = _cameras.Count - 1; i >= 0; i--)
        {
            Camera camera = _cameras[i];
            if (camera.TargetTexture.Exists() || !camera.PixelRect.Contains(UserInput.MousePosition))
                continue;
            Ray ray = camera.ScreenPointToRay(new(UserInput.MousePosition, 0f));
            if (Physics.RayCast(ray, out RayHit hit, camera.FarPlane - camera.NearPlane, Physics.DefaultLayers & camera.CullingMask))
                return hit.Collider?.GameObject;
        }
        return null;
    }
}
