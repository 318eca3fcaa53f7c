using Engine.Rendering.Views;
using Engine.Rigs;

namespace Client.Cameras.Zones;

/// <summary>The camera that a scene's own views are shown through.</summary>
internal static class Viewer
{
    /// <param name="test">What a developer looks through; none for the game's main camera.</param>
    /// <returns>None while there is no camera: scenes may be there before it.</returns>
    public static CameraBrain? FindBrain(Camera? test)
    {
        Camera? camera = test.Exists() ? test : MainCamera.Instance.camera;
        return camera.Exists() ? camera.GameObject.GetOrAddComponent<CameraBrain>() : null;
    }
}
