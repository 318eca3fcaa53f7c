namespace Client.Sdk;

/// <summary>The program of a store that brings new versions of the game by itself.</summary>
/// <remarks>It answers later, with messages to the scene object "ProgramUpdateDRS".</remarks>
public interface IStoreUpdate
{
    /// <summary>Asks whether the store has a newer version.</summary>
    void PBCheckNeedUpdate();

    /// <summary>Has the store bring it.</summary>
    /// <param name="saves">Whether by way of the store's own program, which loads less.</param>
    void PBStartSaveUpdate(bool saves);
}
