namespace Engine.Scene;

/// <summary>Work that goes on over several frames and that a routine can wait for.</summary>
public interface IOperation
{
    bool IsDone { get; }
}
