namespace Corvane;

/// <summary>A request that ends a wait for cash.</summary>
public interface ICashSpeedupRequest
{
    /// <summary>The price that the player was shown.</summary>
    int Cash { get; set; }
}
