namespace Client.Core.Threads;

/// <summary>A unit of work for the worker threads.</summary>
public abstract class Runnable
{
    public abstract void Run();
}
