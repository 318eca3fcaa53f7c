namespace Engine.Scene.Saving;

/// <summary>A record whose saved members are another form of what it works with, such as texts for a table.</summary>
public interface IStoredForm
{
    /// <summary>Renews the saved members; called before a clone or a text takes them over.</summary>
    void ToStoredForm();

    /// <summary>Called once a file, a text or a clone has set the saved members.</summary>
    void FromStoredForm();
}
