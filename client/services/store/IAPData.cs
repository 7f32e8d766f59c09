using Corvane.Gui;

namespace Corvane.Services;

/// <summary>An order for something that costs real money.</summary>
public sealed record IAPData
{
    /// <summary>An <see cref="IPurchasable"/>.</summary>
    public ItemId id { get; init; }

    /// <summary>Closes when that is paid or has failed. Whoever changes their mind stays there.</summary>
    public UIScreen<PurchaseResult?>? screen { get; init; }

    public LocationType? location { get; init; }

    /// <summary>Shows what the player has got in a way of its own.</summary>
    public Func<IReadOnlyList<ItemStack>, Task>? showRewards { get; init; }

    /// <summary>False where the screen that sells it shows what the player has got.</summary>
    public bool showRewardWindow { get; init; } = true;

    /// <summary>Before the rewards are shown.</summary>
    public Action<PurchaseResult>? onSuccess { get; init; }

    /// <summary>After the player was told.</summary>
    public Action<PurchaseResult>? onFail { get; init; }
}
