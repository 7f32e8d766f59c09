namespace Corvane.Network;

/// <summary>The store in which players pay with real money.</summary>
public enum PaymentStore
{
    None = 0,

    /// <summary>A store for tests, which charges nothing.</summary>
    Test = 1,
}
