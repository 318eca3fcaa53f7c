namespace Client.Chat.Markup;

/// <summary>Where a text with item links comes from.</summary>
internal enum LinkDirection
{
    /// <summary>Typed here, on its way to the server.</summary>
    Input,

    Server,
}
