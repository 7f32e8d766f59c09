namespace Corvane;

/// <summary>A rectangle of cells. The cells at the maximum coordinates belong to it.</summary>
public readonly record struct IntRect(int xmin, int ymin, int xmax, int ymax)
{
    public int width => xmax - xmin + 1;

    public int height => ymax - ymin + 1;

    public IntRect Offset(int dx, int dy) => new(xmin + dx, ymin + dy, xmax + dx, ymax + dy);
}
