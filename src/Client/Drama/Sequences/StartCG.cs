using Engine.Sequences;

namespace Client.Drama.Sequences;

/// <summary>Plays the cutscene of its object as soon as that is there.</summary>
public sealed class StartCG : ScriptComponent
{
    public override void OnStart() => Play();

    public void Play() => GetComponent<Cutscene>()?.Play();
}
