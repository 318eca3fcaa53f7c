using Engine.Rendering.Materials;
using Engine.Scene.Saving;

namespace Engine.Rendering.Views;

/// <summary>Gives the camera beside it a sky of its own in place of the scene's.</summary>
[ForScripts]
public sealed class CameraSky : Behaviour
{
    [Saved]
    public Material? Material { get; set; }
}
