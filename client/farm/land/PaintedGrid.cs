namespace Corvane.Farm;

/// <summary>The density of several kinds of plants or objects in each cell, from 0 to 255.</summary>
public sealed class PaintedGrid
{
    public required RectInt worldRect;

    /// <summary>The densities, cell by cell along x, then z. Each cell has one byte for each kind of plant or object.</summary>
    public required byte[] data;
}
