using Engine.Assets;
using Engine.Scene.Saving;

namespace Engine.Scene;

public sealed partial class World
{
    private string? _requestedScene;

    /// <summary>Replaces the scene at the start of the next frame; until then the running one stays whole.</summary>
    /// <remarks>Objects at its top that survive scene loads stay. A damaged file is logged and changes nothing.</remarks>
    public void LoadScene(string path) => _requestedScene = path;

    /// <summary>Replaces the scene inside the call; for the program's first one.</summary>
    /// <exception cref="InvalidDataException">The file is damaged.</exception>
    /// <exception cref="FileNotFoundException">There is no such scene.</exception>
    public void LoadSceneNow(string path)
    {
        ReadOnlyMemory<byte> text = BuiltInResources.ReadFile(path + ".scene.json")
            ?? throw new FileNotFoundException($"there is no scene \"{path}\"", path);
        List<GameObject> objects = SceneFile.Read(text, path, BuiltInResources.Load);
        DestroyScene(withSurvivors: false);
        EndSceneState();
        Clock.NoteSceneLoad();
        foreach (GameObject made in objects)
            made.TakePlace(parent: null);
        foreach (GameObject made in objects)
            made.TellActive();
    }

    private void DestroyScene(bool withSurvivors)
    {
        for (int i = Roots.Count - 1; i >= 0; i--)
        {
            if (i < Roots.Count && (withSurvivors || !Roots[i].GameObject.SurvivesSceneLoads))
                Roots[i].GameObject.DestroyNow();
        }
    }

    private void LoadRequestedScene()
    {
        if (_requestedScene is not { } path)
            return;
        _requestedScene = null;
        try
        {
            LoadSceneNow(path);
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            Log.Error($"the scene can't be loaded: {error.Message}");
        }
    }
}
