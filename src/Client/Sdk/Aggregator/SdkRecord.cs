namespace Client.Sdk.Aggregator;

/// <summary>An order, with its members named and arranged as scripts pass them and the aggregator reads them.</summary>
/// <param name="payNotifyUrl">The server that the store tells about the payment.</param>
public sealed record SdkRecord(
    string productId, string productName, string productDesc, int price, int buyNum, int coinNum,
    string serverId, string serverName, string roleId, string roleName, int roleLevel,
    string payNotifyUrl, string vip, string extension);
