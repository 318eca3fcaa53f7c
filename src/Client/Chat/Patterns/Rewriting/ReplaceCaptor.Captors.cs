/*
 * Rewrites captured text into the sink found in the state's environment. BeginAppend announces a
 * capture and EndAppend closes it, so a surrounding SubstituteSink can copy the text before it and
 * skip the captured original. SingleCaptor does all this in PreProcess, while CustomCaptor spreads
 * it over both calls and gives the captures inside the environment from OnOpen.
 */
namespace Client.Chat.Patterns.Rewriting;

public static partial class ReplaceCaptor
{
    /// <summary>Replaces a text by what the derived class writes.</summary>
    public abstract class CustomCaptor(object? tag = null) : ICaptor
    {
        public object? PreProcess(ICaptorState state)
        {
            IStringSink sink = SinkOf(state);
            sink.BeginAppend(state.Capture, tag);
            return OnOpen(sink, state);
        }

        public void PostProcess(ICaptorState state, object? value)
        {
            // This is the outer sink again; what OnOpen gave arrives as value.
            IStringSink sink = SinkOf(state);
            OnClose(sink, state, value);
            sink.EndAppend(state.Capture);
        }

        /// <summary>Gives the environment of the captures inside.</summary>
        protected abstract object? OnOpen(IStringSink sink, ICaptorState state);

        /// <summary>Writes the replacement.</summary>
        /// <param name="value">What <see cref="OnOpen"/> gave.</param>
        protected virtual void OnClose(IStringSink sink, ICaptorState state, object? value) { }
    }

    /// <summary>Writes a replacement that doesn't depend on the captures inside.</summary>
    private sealed class SingleCaptor(Func<ICaptorState, PegTextSlice> replacementOf, object? tag) : ICaptor
    {
        public object? PreProcess(ICaptorState state)
        {
            // Runs before BeginAppend, so a replacement function that throws leaves the sink
            // untouched.
            PegTextSlice replacement = replacementOf(state);
            IStringSink sink = SinkOf(state);
            sink.BeginAppend(state.Capture, tag);
            Append(sink, replacement);
            sink.EndAppend(state.Capture);
            // Without an environment, a rewriting captor inside this one would throw in SinkOf.
            return null;
        }

        public void PostProcess(ICaptorState state, object? value) { }
    }

    private sealed class SubstituteCaptor(object? tag) : CustomCaptor(tag)
    {
        protected override object OnOpen(IStringSink sink, ICaptorState state) => new SubstituteSink(sink, state.Capture.Start);

        /// <summary>
        /// Copies what follows the last inner capture: with 3 to 5 replaced in a text from 0 to 10,
        /// that is 5 to 10.
        /// </summary>
        protected override void OnClose(IStringSink sink, ICaptorState state, object? value)
            => ((SubstituteSink)value!).CopyUpTo(state.Capture.End, state.Capture);
    }

    private sealed class CollectCaptor(object? tag) : CustomCaptor(tag)
    {
        protected override object OnOpen(IStringSink sink, ICaptorState state) => new CollectSink(sink);
    }
}
