namespace Client.Chat.Patterns.Rewriting;

/// <summary>Shows the captures inside it what the caller has passed, as their environment.</summary>
public sealed class PassThroughCaptor : ICaptor
{
    private PassThroughCaptor() { }

    public static PassThroughCaptor Instance { get; } = new();

    public object? PreProcess(ICaptorState state) => state.ProcessParam;

    public void PostProcess(ICaptorState state, object? value) { }
}
