using System.Globalization;

namespace Client.Sdk.Aggregator;

/// <summary>An order, with its members named and arranged as the aggregator reads them.</summary>
public sealed class SdkRecord
{
    private const int FieldCount = 14;

    public SdkRecord() { }

    /// <param name="fields">The members in their order, as scripts pass them. More than that are ignored.</param>
    /// <exception cref="ArgumentException">Some are missing.</exception>
    /// <exception cref="FormatException">One that must be a whole number isn't.</exception>
    public SdkRecord(string[] fields)
    {
        if (fields.Length < FieldCount)
            throw new ArgumentException($"an order has {FieldCount} fields, not {fields.Length}", nameof(fields));
        productId = fields[0];
        productName = fields[1];
        productDesc = fields[2];
        price = Number(fields[3]);
        buyNum = Number(fields[4]);
        coinNum = Number(fields[5]);
        serverId = fields[6];
        serverName = fields[7];
        roleId = fields[8];
        roleName = fields[9];
        roleLevel = Number(fields[10]);
        payNotifyUrl = fields[11];
        vip = fields[12];
        extension = fields[13];
    }

    public string? productId { get; set; }

    public string? productName { get; set; }

    public string? productDesc { get; set; }

    public int price { get; set; }

    public int buyNum { get; set; }

    public int coinNum { get; set; }

    public string? serverId { get; set; }

    public string? serverName { get; set; }

    public string? roleId { get; set; }

    public string? roleName { get; set; }

    public int roleLevel { get; set; }

    /// <summary>The server that the store tells about the payment.</summary>
    public string? payNotifyUrl { get; set; }

    public string? vip { get; set; }

    public string? extension { get; set; }

    internal static int Number(string text) => int.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture);
}
