namespace Engine;

/// <summary>A texture that is filled piece by piece: glyphs, icons made at run time.</summary>
/// <remarks>Sampled without smaller copies, so draw its parts near their own size.</remarks>
internal sealed class AtlasTexture : Texture
{
    /// <param name="width">In pixels.</param>
    /// <param name="height">In pixels.</param>
    /// <param name="alphaOnly">One byte per pixel, which shaders see as white with that alpha. Else four, as in <see cref="Bitmap"/>.</param>
    public AtlasTexture(int width, int height, bool alphaOnly) => throw null!;

    /// <summary>Rows run from the bottom up. Uploaded at once: call it on the main thread.</summary>
    public void Write(int x, int y, int width, int height, ReadOnlySpan<byte> pixels) => throw null!;
}
