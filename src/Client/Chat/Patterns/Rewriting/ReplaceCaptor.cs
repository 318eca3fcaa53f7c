using System.Text;

namespace Client.Chat.Patterns.Rewriting;

/// <summary>Captors that write a text anew. Each finds the sink that it writes to in its environment.</summary>
/// <remarks>
/// A rewriting grammar is a row of things to replace, inside a <see cref="Substitute"/>, inside a <see cref="PassThrough"/>;
/// the caller passes a sink when the captures are processed.
/// </remarks>
public static partial class ReplaceCaptor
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
}
