namespace Client.Fx.Playing;

/// <summary>Stands on the root of an effect's template and says how long the effect plays unless somebody asks for another time.</summary>
[ForScripts]
public sealed class FxDuration : ScriptComponent
{
    /// <summary>Seconds.</summary>
    public float duration = 1f;
}
