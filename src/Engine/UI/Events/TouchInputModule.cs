namespace Engine.UI.Events;

/// <summary>Reads the input where no other module does; touches reach both kinds alike.</summary>
[ForScripts]
public class TouchInputModule : StandaloneInputModule
{
    public override bool ShouldRun => ForceActive || GetComponent<StandaloneInputModule>() is not { IsActiveAndEnabled: true } first || first == this;
}
