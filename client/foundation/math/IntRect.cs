namespace Corvane;

/// <summary>A rectangle of cells to which all its edges belong.</summary>
public readonly record struct IntRect(int xmin, int ymin, int xmax, int ymax)
{
    public int width => xmax - xmin + 1;

    public int height => ymax - ymin + 1;

    public IntRect Offset(int dx, int dy) => new(xmin + dx, ymin + dy, xmax + dx, ymax + dy);

    /// <summary>One row.</summary>
    public IntRect EdgeX(int y) => this with { ymin = y, ymax = y };

    /// <summary>One column.</summary>
    public IntRect EdgeY(int x) => this with { xmin = x, xmax = x };
}
