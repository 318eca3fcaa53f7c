using System.Text;

namespace Client.Diagnostics;

/// <summary>A stream of the console that also goes to a server.</summary>
internal sealed class MirroredConsole(TextWriter local, RemoteLog remote) : TextWriter
{
    public override Encoding Encoding => local.Encoding;

    public override void Write(char value) => Write([value]);

    public override void Write(char[] buffer, int index, int count) => Write(buffer.AsSpan(index, count));

    public override void Write(string? value) => Write(value.AsSpan());

    public override void WriteLine(string? value) => Write($"{value}{NewLine}");

    public override void Write(ReadOnlySpan<char> buffer)
    {
        local.Write(buffer);
        remote.Write(buffer);
    }

    public override void Flush() => local.Flush();
}
