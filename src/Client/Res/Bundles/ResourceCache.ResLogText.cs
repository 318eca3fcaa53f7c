/*
 * Builds a log line only while the log is on: the constructor answers through isWanted, and on
 * false C# skips the Append calls and doesn't evaluate the values in the braces, so no caller may
 * rely on their side effects.
 */
using System.Runtime.CompilerServices;

namespace Client.Res.Bundles;

public sealed partial class ResourceCache
{
    /// <summary>A line of the loading log that costs nothing while the log is off.</summary>
    [InterpolatedStringHandler]
    private ref struct ResLogText
    {
        private DefaultInterpolatedStringHandler _text;

        public ResLogText(int literalLength, int formattedCount, ResourceCache cache, out bool isWanted)
        {
            isWanted = cache._resLogEnabled;
            if (isWanted)
                _text = new(literalLength, formattedCount);
        }

        public void AppendLiteral(string text) => _text.AppendLiteral(text);

        public void AppendFormatted<T>(T value) => _text.AppendFormatted(value);

        /// <summary>
        /// Empties the handler, so a line can be taken only once.
        /// </summary>
        public string Take() => _text.ToStringAndClear();
    }
}
