namespace Corvane;

/// <summary>A request that ends a waiting time in exchange for diamonds.</summary>
public interface ICashSpeedupRequest
{
    /// <summary>The price in diamonds that the player was shown.</summary>
    int Cash { get; set; }
}
