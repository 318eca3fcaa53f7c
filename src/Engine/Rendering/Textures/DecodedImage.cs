namespace Engine.Rendering.Textures;

/// <summary>The pixels of a picture file, rows from the top down.</summary>
/// <param name="BytesPerPixel">3, or 4 with alpha.</param>
internal readonly record struct DecodedImage(int Width, int Height, int BytesPerPixel, byte[] Pixels);
