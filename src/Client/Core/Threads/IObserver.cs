namespace Client.Core.Threads;

public interface IObserver
{
    /// <summary>Called by a subject that has changed, on the subject's thread.</summary>
    void Notify(Observable subject, object? argument);
}
