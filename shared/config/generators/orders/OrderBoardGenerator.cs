namespace Corvane;

/// <summary>Makes orders of one kind, or declines.</summary>
public abstract class OrderBoardGenerator
{
    public abstract OrderBoardGeneratorType Type { get; }
}
