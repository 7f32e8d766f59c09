namespace Corvane.Games;

/// <summary>Combines clouded cells into squares, each of which is drawn as one cloud. Squares without changes keep their cloud.</summary>
/// <param name="area">All cells that may have clouds.</param>
/// <param name="look">Returns the current thickness of the clouds over a cell.</param>
public sealed class CloudClusters(RectInt area, Func<Vector2Int, CloudClusters.Thickness> look)
{
    /// <summary>The side length of the largest cloud, in cells.</summary>
    public const int LargestSize = 5;

    /// <summary>The four ways to enlarge a square by one cell, as offsets of its <see cref="Cluster.Anchor"/>. The first possible way is used.</summary>
    static readonly Vector2Int[] GrowthOffsets = [new(-1, -1), new(0, -1), new(-1, 0), new(0, 0)];

    readonly Thickness[] _thickness = new Thickness[area.width * area.height];
    readonly Cluster?[] _clusters = new Cluster?[area.width * area.height];

    public enum Thickness : byte
    {
        None,
        Thin,
        Thick,
    }

    /// <summary>A square of cells that share one cloud.</summary>
    /// <param name="Anchor">The cell with the lowest coordinates.</param>
    /// <param name="Size">The side length, in cells.</param>
    public sealed record Cluster(Vector2Int Anchor, int Size, Thickness Thickness)
    {
        public RectInt Cells => new(Anchor.x, Anchor.y, Size, Size);
    }

    /// <summary>Updates the clouds. If the thickness has changed over any cell of a cloud, new clouds replace it.</summary>
    public (IReadOnlyCollection<Cluster> Gone, IReadOnlyCollection<Cluster> Come) Refresh()
    {
        var gone = new HashSet<Cluster>();
        int index = 0;
        foreach (var cell in area.Cells)
        {
            var thickness = look(cell);
            if (_thickness[index] != thickness && _clusters[index] is { } cluster)
                gone.Add(cluster);
            _thickness[index++] = thickness;
        }
        foreach (var cluster in gone)
            Put(cluster, null);

        var come = new List<Cluster>();
        foreach (var cell in area.Cells)
            if (IsFree(cell, Thickness.Thin) || IsFree(cell, Thickness.Thick))
            {
                var cluster = Grow(cell, _thickness[area.IndexOf(cell)]);
                Put(cluster, cluster);
                come.Add(cluster);
            }
        return (gone, come);
    }

    Cluster Grow(Vector2Int anchor, Thickness thickness)
    {
        int size = 1;
        while (size < LargestSize && Array.FindIndex(GrowthOffsets, growth => CanGrow(anchor, size, anchor + growth, thickness)) is >= 0 and var free)
            (anchor, size) = (anchor + GrowthOffsets[free], size + 1);
        return new(anchor, size, thickness);
    }

    /// <summary>Returns whether a square can grow: each new cell must have clouds of the same thickness, and must not belong to another square.</summary>
    bool CanGrow(Vector2Int anchor, int size, Vector2Int largerAnchor, Thickness thickness)
    {
        int column = largerAnchor.x < anchor.x ? largerAnchor.x : anchor.x + size, row = largerAnchor.y < anchor.y ? largerAnchor.y : anchor.y + size;
        for (int i = 0; i <= size; i++)
            if (!IsFree(new(column, largerAnchor.y + i), thickness) || !IsFree(new(largerAnchor.x + i, row), thickness))
                return false;
        return true;
    }

    bool IsFree(Vector2Int cell, Thickness thickness) =>
        area.Contains(cell) && _thickness[area.IndexOf(cell)] == thickness && _clusters[area.IndexOf(cell)] == null;

    void Put(Cluster target, Cluster? cluster)
    {
        foreach (var cell in target.Cells.Cells)
            _clusters[area.IndexOf(cell)] = cluster;
    }
}
