namespace Client.Sdk.Aggregator;

/// <summary>An order, with its members named and arranged as scripts pass them and the aggregator reads them.</summary>
public sealed class SdkRecord
{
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
}
