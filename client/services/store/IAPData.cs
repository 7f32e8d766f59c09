using Corvane.Gui;

namespace Corvane.Services;

/// <summary>Describes a purchase for real money.</summary>
public sealed record IAPData
{
    /// <summary>The ID of the product, which must be an <see cref="IPurchasable"/>.</summary>
    public ItemId id { get; init; }

    /// <summary>The screen that sells the product. It closes if the player has paid.</summary>
    public UIScreen<PurchaseResult?>? screen { get; init; }

    public LocationType? location { get; init; }

    /// <summary>Shows the rewards. Null uses the default screen.</summary>
    public Func<IReadOnlyList<ItemStack>, Task>? showRewards { get; init; }

    /// <summary>Whether to show the rewards after the purchase. False if the screen that sells the product does this.</summary>
    public bool showRewardWindow { get; init; } = true;

    /// <summary>Called after a successful purchase, before the rewards are shown.</summary>
    public Action<PurchaseResult>? onSuccess { get; init; }

    /// <summary>Called if the player has paid but not received the product, after the message about it.</summary>
    public Action<PurchaseResult>? onFail { get; init; }
}
