namespace Client.Core;

/// <summary>Tells what kind of object an id names: the kind is its top byte.</summary>
/// <remarks>Scripts carry an id as the Lua number that has the same 64 bits.</remarks>
[ForScripts]
public static class ID_FILTER
{
    public static bool ISPLAYERID(double id) => KindOf(id) == 0x00;

    public static bool ISNPCID(double id) => KindOf(id) == 0x01;

    public static bool ISMATTERID(double id) => KindOf(id) == 0x02;

    public static bool ISSUBOBJECTID(double id) => KindOf(id) == 0x03;

    public static bool ISDYNBLDID(double id) => KindOf(id) == 0x04;

    public static bool ISMODELPROXYRENDERMODEL(double id) => KindOf(id) == 0x80;

    private static byte KindOf(double id) => (byte)(BitConverter.DoubleToUInt64Bits(id) >> 56);
}
