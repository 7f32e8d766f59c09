namespace Corvane;

/// <summary>A request that ends a waiting time in exchange for diamonds.</summary>
public interface ICashSpeedupRequest
{
    /// <summary>The price in diamonds at the moment when the client sends the request.</summary>
    int Cash { get; set; }
}
