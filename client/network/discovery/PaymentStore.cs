namespace Corvane.Network;

/// <summary>Where a build takes real money.</summary>
public enum PaymentStore
{
    None = 0,

    /// <summary>It charges nothing.</summary>
    Test = 1,
}
