using System.Text;

namespace Client.Chat.Patterns.Rewriting;

/// <summary>Captors that write a text anew. Each finds the sink that it writes to in its environment.</summary>
/// <remarks>
/// A rewriting grammar is a row of things to replace, inside a <see cref="Substitute"/>, inside a <see cref="PassThrough"/>;
/// the caller passes a sink when the captures are processed.
/// </remarks>
public static class ReplaceCaptor
{
    /// <summary>Gives a replacement.</summary>
    public delegate string ReplaceFunction(PegTextSlice capture, object? processParam);

    /// <summary>Lets the captures inside write to the sink that the caller has passed.</summary>
    public static ICaptor PassThrough() => PassThroughCaptor.Instance;

    /// <summary>Puts another text in the place of the captured one.</summary>
    /// <param name="tag">Passed on to the sink, as for all others.</param>
    public static ICaptor Replace(string text, object? tag) => Replace((_, _) => text, tag);

    /// <inheritdoc cref="Replace(string, object?)"/>
    public static ICaptor Replace(ReplaceFunction function, object? tag)
    {
        return new SingleCaptor(Write, tag);
        PegTextSlice Write(ICaptorState state)
        {
            string text = function(state.Capture, state.ProcessParam);
            return new(text, 0, text.Length);
        }
    }

    public static ICaptor Remove(object? tag) => Replace("", tag);

    /// <summary>Writes the captured text itself.</summary>
    public static ICaptor Keep(object? tag) => new SingleCaptor(static state => state.Capture, tag);

    /// <summary>Writes the captured text, with what the captures inside it put in their places.</summary>
    public static ICaptor Substitute(object? tag) => new SubstituteCaptor(tag);

    /// <summary>Writes only what the captures inside the captured text write.</summary>
    public static ICaptor Collect(object? tag) => new CollectCaptor(tag);

    public static IStringSink CreateSink(StringBuilder builder) => new StringBuilderSink(builder);

    public static void Append(IStringSink sink, string text) => sink.Append(text, 0, text.Length);

    public static void Append(IStringSink sink, PegTextSlice slice) => sink.Append(slice.Text!, slice.Start, slice.Length);

    private static IStringSink SinkOf(ICaptorState state)
        => state.Environment as IStringSink ?? throw new PegException("a rewriting captor needs a sink around it");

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

    /// <summary>Takes a text that is written anew.</summary>
    public interface IStringSink
    {
        /// <summary>A captured text is about to be replaced.</summary>
        void BeginAppend(PegTextSlice capture, object? tag);

        void Append(string text, int start, int count);

        /// <summary>The replacement is complete.</summary>
        void EndAppend(PegTextSlice capture);
    }

    public sealed class StringBuilderSink(StringBuilder builder) : IStringSink
    {
        public StringBuilder Builder => builder;

        public void BeginAppend(PegTextSlice capture, object? tag) { }

        public void Append(string text, int start, int count) => builder.Append(text, start, count);

        public void EndAppend(PegTextSlice capture) { }
    }

    /// <summary>Writes a replacement that doesn't depend on the captures inside.</summary>
    private sealed class SingleCaptor(Func<ICaptorState, PegTextSlice> replacementOf, object? tag) : ICaptor
    {
        public object? PreProcess(ICaptorState state)
        {
            PegTextSlice replacement = replacementOf(state);
            IStringSink sink = SinkOf(state);
            sink.BeginAppend(state.Capture, tag);
            Append(sink, replacement);
            sink.EndAppend(state.Capture);
            return null;
        }

        public void PostProcess(ICaptorState state, object? value) { }
    }

    private sealed class SubstituteCaptor(object? tag) : CustomCaptor(tag)
    {
        protected override object OnOpen(IStringSink sink, ICaptorState state) => new SubstituteSink(sink, state.Capture.Start);

        protected override void OnClose(IStringSink sink, ICaptorState state, object? value)
            => ((SubstituteSink)value!).CopyUpTo(state.Capture.End, state.Capture);
    }

    private sealed class CollectCaptor(object? tag) : CustomCaptor(tag)
    {
        protected override object OnOpen(IStringSink sink, ICaptorState state) => new CollectSink(sink);
    }

    /// <summary>Drops the text between the captures inside a text.</summary>
    private class CollectSink(IStringSink outer) : IStringSink
    {
        /// <summary>Where the text ends up at last; sinks inside each other needn't hand it on one by one.</summary>
        private readonly IStringSink _target = outer is CollectSink inner ? inner._target : outer;

        public virtual void BeginAppend(PegTextSlice capture, object? tag) { }

        public void Append(string text, int start, int count) => _target.Append(text, start, count);

        public virtual void EndAppend(PegTextSlice capture) { }
    }

    /// <summary>Copies that text.</summary>
    private sealed class SubstituteSink(IStringSink outer, int position) : CollectSink(outer)
    {
        /// <summary>Up to here the text is written.</summary>
        private int _position = position;

        public override void BeginAppend(PegTextSlice capture, object? tag) => CopyUpTo(capture.Start, capture);

        public override void EndAppend(PegTextSlice capture) => _position = capture.End;

        public void CopyUpTo(int end, PegTextSlice capture)
        {
            Append(capture.Text!, _position, end - _position);
            _position = end;
        }
    }
}
