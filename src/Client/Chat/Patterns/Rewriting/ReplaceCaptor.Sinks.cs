using System.Text;

namespace Client.Chat.Patterns.Rewriting;

public static partial class ReplaceCaptor
{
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
