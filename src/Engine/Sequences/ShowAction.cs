namespace Engine.Sequences;

/// <summary>Objects that are there for a while: a view, somebody who walks by, an effect.</summary>
public sealed class ShowAction : CutsceneAction
{
    public GameObject?[] Objects = [];

    public override void Trigger() => Objects.SetActive(true);

    public override void End() => Objects.SetActive(false);
}
