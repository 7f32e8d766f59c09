/*
 * Defines a digging event in which the player spends currency in a shop and on main prizes. The
 * data class holds the shop and the prizes taken over from a gold digger event, and names the
 * progress class that belongs to it. The progress keeps each player's shop state and the indexes
 * of the prizes already taken. The behaviour hands both to the shop screen through the event
 * interfaces.
 */
using Corvane.Gui.Events;
using Corvane.Modules;

namespace Corvane.Gallery;

/// <summary>An event with a shop and great prizes that begins for each player when it is first started.</summary>
public sealed class SampleDigData : ScheduledEventData, IEventWithShopData
{
    public EventShopData shop = new();
    public EventMainRewardData mainReward = new();

    public override Type ProgressType => typeof(SampleDigProgress);
    public EventShopData ShopData => shop;

    /// <summary>The words, goods and prizes of another one.</summary>
    public static SampleDigData Like(GoldDiggerEventData model) => SampleContent.Dress(2, model, new SampleDigData
    {
        embedEvent = true,
        duration = Duration.Days(3),
        shop = model.eventShop,
        mainReward = model.mainReward,
    });
}

public sealed class SampleDigProgress : ScheduledEventPromoProgress<SampleDigData>, IEventWithShopProgress, IEventWithMainRewardProgress
{
    public EventShopProgress<SampleDigData> shop { get; set; } = new();

    /// <summary>Prizes that the player has taken.</summary>
    public List<int> taken { get; set; } = [];

    public IEventShopProgress EventShop => shop;
    public TransactionInfo ShopTransactionInfo => TransactionSource.MiniGameMarket;

    public IEnumerable<EventMainRewardData.RewardItem> MainRewards => Data.mainReward.rewards;
    /// <summary>
    /// The price doesn't depend on the prize: each one costs the same amount of the same currency.
    /// </summary>
    public ItemStack MainRewardCost => Data.mainReward.Currency.CurrencyStack.WithAmount(Data.mainReward.Cost);
    /// <summary>
    /// Comparing counts is enough because TryGetMainReward adds an index only once and only if a
    /// prize exists for it. With 5 prizes and taken = [0, 3], 2 &lt; 5, so some are left.
    /// </summary>
    public bool HasAvailableMainRewards => taken.Count < Data.mainReward.rewards.Length;
    public bool CanGetMainReward => HasAvailableMainRewards && Inventory.InstanceReadonly.Enough(MainRewardCost);

    public override void OnCreate()
    {
        base.OnCreate();
        // Replaces the empty shop from the property initializer with one built from this event's
        // data.
        shop = EventShopProgress<SampleDigData>.Create(Data, itemsHistory: null);
    }

    public bool IsAvailableReward(int rewardIndex) => !taken.Contains(rewardIndex);

    /// <summary>
    /// Doesn't look at taken, so it also returns prizes that the player already has.
    /// </summary>
    public bool TryGetRewardByIndex(int index, out EventMainRewardData.RewardItem? reward) => (reward = Data.mainReward.rewards.At(index)) != null;

    public bool TryGetMainReward(int rewardIndex, out ItemStack reward)
    {
        reward = default;
        // All conditions are checked before anything is spent, so a refused claim costs nothing
        // and leaves reward at its default.
        if (!CanGetMainReward || !IsAvailableReward(rewardIndex) || !TryGetRewardByIndex(rewardIndex, out var prize))
            return false;
        Inventory.Instance.Spend(MainRewardCost, ShopTransactionInfo);
        Inventory.Instance.Award(reward = prize!.reward, checkStorage: false, ShopTransactionInfo);
        // From here on IsAvailableReward is false for this index, so a second claim of the same
        // prize is refused.
        taken.Add(rewardIndex);
        return true;
    }
}

public sealed class SampleDigBehaviour(SampleDigData data) : ScheduledEventPromoBehavior<SampleDigData, SampleDigProgress>(data), IEventWithShopBehavior, IEventWithMainRewardBehavior
{
    public EventShopData ShopData => Data.shop;
    public IEventWithShopProgress? ShopProgress => Progress;
    public IEventWithMainRewardProgress? MainRewardProgress => Progress;
    public ItemStack[] ShopCurrencies => [.. Data.shop.EnumerateCurrencies().Select(currency => Inventory.InstanceReadonly.CountItemStack(currency.CurrencyStack))];
}

public sealed class SampleDigShopScreen() : EventShopScreen<SampleDigBehaviour>("ray");
