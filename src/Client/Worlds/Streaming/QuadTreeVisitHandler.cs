namespace Client.Worlds.Streaming;

/// <summary>Makes a tree node for a rectangle of the ground.</summary>
public delegate RectNode QuadTreeVisitHandler(Rect rect);
