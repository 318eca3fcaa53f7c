namespace Client.Chat.Patterns.Rewriting;

public static class ChatPegCaptor
{
    /// <summary>Stores a captured text in the list of slices that the captor around it gave.</summary>
    public static ICaptor Field(int index) => new FieldCaptor(index);

    private sealed class FieldCaptor(int index) : ICaptor
    {
        public object? PreProcess(ICaptorState state)
        {
            PegTextSlice[] fields = state.Environment as PegTextSlice[] ?? throw new PegException("a field captor needs a list of slices around it");
            fields[index] = state.Capture;
            return null;
        }

        public void PostProcess(ICaptorState state, object? value) { }
    }
}
