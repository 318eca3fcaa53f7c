using Client.Net.Buffers;
using Client.Net.Session;

namespace Bindings;

[Bind(typeof(BinaryReader), Only = """
    ReadBoolean ReadByte ReadDouble ReadInt16 ReadInt32 ReadSByte ReadSingle ReadUInt16 ReadUInt32 ReadInt64 ReadUInt64
    """)]
[Bind(typeof(BinaryWriter), Only = "Flush")]
[Bind(typeof(Octets), Only = "getBytes buffer getStringUnicode setStringUnicode")]
[Bind(typeof(OctetsStream), Only = """
    wrap marshal_byte marshal_sbyte marshal_boolean marshal_short marshal_ushort marshal_int marshal_uint marshal_long
    marshal_ulong marshal_float marshal_double marshal_Octets compact_uint32 compact_sint32 unmarshal_byte unmarshal_sbyte
    unmarshal_boolean unmarshal_short unmarshal_ushort unmarshal_int unmarshal_uint unmarshal_long unmarshal_ulong
    unmarshal_float unmarshal_double unmarshal_Octets uncompact_uint32 uncompact_sint32
    """)]
[Bind(typeof(TaskInterface))]
[Bind(typeof(VXGameSession), Only = "ConnectToServer Close OnPrtc_Challenge OnPrtc_KeyExchange SetPing SetPong")]
public sealed partial class BoundClasses;
