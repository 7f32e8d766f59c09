namespace Corvane;

/// <summary>A thing of which a player can hold only so many.</summary>
public interface IHasLimit
{
    int Limit { get; }
}
