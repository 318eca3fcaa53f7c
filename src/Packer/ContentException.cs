namespace Packer;

/// <summary>Something in the content folder must be mended before it can be packed.</summary>
public sealed class ContentException(string message) : Exception(message);
