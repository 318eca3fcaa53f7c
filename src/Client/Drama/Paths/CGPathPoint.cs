namespace Client.Drama.Paths;

/// <summary>The name that templates use.</summary>
public sealed class CGPathPoint : WPathPoint;
