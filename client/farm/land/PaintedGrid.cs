namespace Corvane.Farm;

/// <summary>How thick several kinds of things lie on each cell, from 0 to 255.</summary>
public sealed class PaintedGrid
{
    public required RectInt worldRect;

    /// <summary>Cell by cell along x, then z, with the kinds of each cell side by side.</summary>
    public required byte[] data;
}
