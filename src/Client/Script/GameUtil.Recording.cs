using System.Runtime.CompilerServices;
using System.Text;
using Client.Lua;
using Client.Net.Buffers;
using Client.Net.Protocols;
using Client.Net.Session;
using Client.Settings;

namespace Client.Script;

/// <remarks>
/// Records messages and plays them back. Scripts and these functions write the file together: its entries are a kind, what
/// belongs to it, and times that the scripts add.
/// </remarks>
public static partial class GameUtil
{
    private const int HeaderBytes = 28; // a number and six others that only the scripts read

    /// <summary>Begins a new record and gives its writer.</summary>
    [ScriptFunction]
    public static BinaryWriter RecordProtocolBegin() => ProtocolRecord.Instance.Create();

    /// <summary>Writes a message: its type, the number of its bytes, the bytes.</summary>
    /// <param name="message">A message, or its stream behind the frame's header.</param>
    [ScriptFunction(IsLenient = true)]
    public static void RecordProtocol(object message)
    {
        if (ProtocolRecord.Instance.Writer is not { } writer)
        {
            Log.Error("proto_bw == null");
            return;
        }
        int type = (message as CommonData)?.Type ?? Protocol.ReceivedType;
        ReadOnlySpan<byte> bytes = message is CommonData data ? data.GetData().Span : StreamOf(message).Unread;
        writer.Write(type);
        writer.Write(bytes.Length);
        writer.Write(bytes);
        writer.Flush();
    }

    [ScriptFunction]
    public static void RecordProtocolFlush() => ProtocolRecord.Instance.Flush();

    [ScriptFunction]
    public static void RecordProtocolEnd() => ProtocolRecord.Instance.Close();

    /// <summary>Opens the record and gives its reader.</summary>
    [ScriptFunction]
    public static BinaryReader ReplayProtocolBegin() => ProtocolRecord.Instance.Open();

    /// <summary>Ends the connection, whose messages would get between the recorded ones.</summary>
    [ScriptFunction]
    public static void OnReplayProtocolStart() => VXGameSession.Instance.Close();

    /// <summary>Reads a message and gives it with its type; nothing before the record is open.</summary>
    [ScriptFunction]
    public static (CommonData? Message, int? Type) ReadProtocol()
    {
        if (ProtocolRecord.Instance.Reader is not { } reader)
        {
            Log.Error("proto_br == null");
            return default;
        }
        CommonData message = ReadRecorded(reader);
        return (message, message.Type);
    }

    [ScriptFunction]
    public static void ReplayProtocolEnd() => ProtocolRecord.Instance.Close();

    /// <summary>Lists the record's entries in a text file.</summary>
    [ScriptFunction]
    public static void ReportProtocolRecord()
    {
        using BinaryReader reader = new(File.OpenRead(ProtocolRecord.FilePath));
        File.WriteAllText(ClientHost.Instance.AssetsPath + "/protolog.txt", DescribeRecord(reader));
    }

    /// <summary>The stream that a script has passed in place of a message.</summary>
    private static OctetsStream StreamOf(object message, [CallerMemberName] string function = "")
        => message as OctetsStream ?? throw new LuaException($"Lua traceback: {function}: param 1 must be CommonData or OctetsStream, got {message.GetType().Name}");

    private static CommonData ReadRecorded(BinaryReader reader)
    {
        int type = reader.ReadInt32(), count = reader.ReadInt32();
        if (count < 0 || count > reader.BaseStream.Length - reader.BaseStream.Position)
            throw new EndOfStreamException("the record is cut off");
        return new(type, OctetsStream.wrap(Octets.wrap(reader.ReadBytes(count))));
    }

    private static string DescribeRecord(BinaryReader reader)
    {
        StringBuilder text = new();
        reader.ReadBytes(HeaderBytes);
        int frame = 0;
        for (int kind = reader.ReadInt32(); kind != 0; kind = reader.ReadInt32())
        {
            switch (kind)
            {
                case 1:
                    text.Append($"    {DescribeMessage(ReadRecorded(reader))} time = {Milliseconds()}\r\n");
                    break;
                case 2:
                    text.Append($"frame {frame++} time = {Milliseconds()}\r\n");
                    break;
                default:
                    reader.ReadBytes(sizeof(float) * (kind == 3 ? 3 : 6));
                    break;
            }
        }
        if (reader.BaseStream.Position != reader.BaseStream.Length)
            Log.Error("wrong proto file");
        return text.ToString();

        int Milliseconds() => (int)(reader.ReadSingle() * 1000f);
    }

    private static string DescribeMessage(CommonData message) => message.Type switch
    {
        502 => $"ds = {message.GetData().unmarshal_ushort()}",
        Protocol.ReceivedType => $"cmd = {new CommandReader(message.GetData().unmarshal_Octets().Span).UInt16()}",
        _ => $"pro = {message.Type}",
    };
}
