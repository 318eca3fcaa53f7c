namespace Client.Core;

/// <summary>Something that may hold many bytes, and that scripts may get.</summary>
public interface IByteHolder
{
    int Size();
}
