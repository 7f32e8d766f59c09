namespace Corvane.Modules;

/// <summary>What the player has bought for real money.</summary>
public sealed partial class Payments : Module<Payments>
{
    /// <summary>Sum of the prices of all purchases, in US dollars.</summary>
    public float ltv { get; internal set; }

    /// <summary>When each package was last bought.</summary>
    public ItemIdCollection<Timestamp> lastBuyTimes { get; internal set; } = new();

    /// <summary>Last purchase that gave money.</summary>
    public Timestamp lastMoneyBuyTime { get; internal set; }

    /// <summary>The last transaction that was granted; the same one is never granted again.</summary>
    public string? lastTransactionId { get; internal set; }

    /// <summary>How often each package with a limit was bought.</summary>
    public ItemIdCollection<int> nonconsumable { get; internal set; } = new();

    public override void Deserialize(SerializeMode mode)
    {
        lastBuyTimes ??= new();
        nonconsumable ??= new();
    }
}
