namespace Client.Worlds.SceneTools;

/// <summary>Keeps its object hidden for a while after it has started.</summary>
public sealed class Delay : ScriptComponent
{
    /// <summary>Seconds of game time.</summary>
    public float delayTime = 1f;

    public override void OnStart()
    {
        CallLater(Show, delayTime); // also comes while the object is inactive
        SetActive(GameObject, false);
    }

    /// <summary>Shows all of it, also what was hidden before.</summary>
    private void Show() => SetActive(GameObject, true);

    private static void SetActive(GameObject target, bool active)
    {
        target.SetActive(active);
        foreach (Transform child in target.Transform.Children.ToArray())
            SetActive(child.GameObject, active);
    }
}
