using Client.Core;

namespace Client.UI;

/// <summary>Shows or hides objects while the client runs for a store's reviewers.</summary>
public sealed class UIEvaluation : ScriptComponent
{
    private static readonly PerWorld<bool> IsEvaluation = new();

    public bool show;

    /// <summary>None: the component's own object.</summary>
    public GameObject?[]? objects;

    /// <summary>Set before the game starts.</summary>
    public static bool EvaluationMode { get => IsEvaluation.Value; set => IsEvaluation.Value = value; }

    public override void OnStart()
    {
        if (!EvaluationMode)
            return;
        foreach (GameObject? target in objects is { Length: > 0 } ? objects : [GameObject])
        {
            if (!target.Exists())
                continue;
            target.SetActive(show);
            target.Layer = show ? Layers.UI : GameLayers.Invisible;
        }
    }
}
