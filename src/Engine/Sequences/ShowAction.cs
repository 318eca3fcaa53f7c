namespace Engine.Sequences;

/// <summary>Objects that are there for a while: a view, somebody who walks by, an effect.</summary>
public sealed class ShowAction : CutsceneAction
{
    public GameObject?[] Objects = [];

    public override void Trigger() => SetActive(true);

    public override void End() => SetActive(false);

    private void SetActive(bool on)
    {
        foreach (GameObject? target in Objects)
        {
            if (target.Exists())
                target.SetActive(on);
        }
    }
}
