namespace Corvane;

/// <summary>Something of which a player can own only a limited amount.</summary>
public interface IHasLimit
{
    /// <summary>The maximum amount, or 0 for no limit.</summary>
    int Limit { get; }
}
