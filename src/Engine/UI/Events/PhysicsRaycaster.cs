using Engine.Collisions;
using Engine.Rendering.Views;
using Engine.Scene.Saving;

namespace Engine.UI.Events;

/// <summary>Finds the colliders in a camera's picture, so that things of the scene take pointer events.</summary>
[ForScripts]
public class PhysicsRaycaster : Raycaster
{
    /// <summary>Which layers can be hit, a bit each.</summary>
    [Saved]
    public int EventMask { get; set; } = Layers.All;

    public override Camera? EventCamera => field.Exists() ? field : field = GetComponent<Camera>() ?? Camera.Main;

    public override void Raycast(PointerEventData data, List<RaycastResult> results)
    {
        if (EventCamera is not { IsActiveAndEnabled: true } camera || !camera.PixelRect.Contains(data.Position))
            return;
        foreach (RayHit hit in Physics.RayCastAll(camera.ScreenPointToRay(new(data.Position, 0f)), camera.FarPlane - camera.NearPlane, EventMask & camera.CullingMask))
        {
            results.Add(new()
            {
                GameObject = hit.Collider?.GameObject,
                Raycaster = this,
                Distance = hit.Distance,
                Depth = -results.Count, // the nearest comes first
            });
        }
    }
}
