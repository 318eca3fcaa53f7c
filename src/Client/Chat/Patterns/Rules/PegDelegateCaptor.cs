namespace Client.Chat.Patterns.Rules;

/// <summary>A captor made of functions. Without a first one, the captures inside see the environment of this one.</summary>
public sealed class PegDelegateCaptor(PegOpenFunction? open, PegCloseFunction? close) : ICaptor
{
    public object? PreProcess(ICaptorState state) => open is null ? state.Environment : open(state);

    public void PostProcess(ICaptorState state, object? value) => close?.Invoke(state, value);
}
