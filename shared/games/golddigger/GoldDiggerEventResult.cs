using Corvane.Modules;

namespace Corvane;

/// <summary>The result of an event with digging. It stores what the event has offered, so that later events can offer something else.</summary>
public sealed class GoldDiggerEventResult : EventPromoResult
{
    public ItemId[] mainRewards { get; internal set; } = [];

    public ItemId[] shopCalculatedItems { get; internal set; } = [];

    /// <summary>The time at which each main reward was last offered. Considers only the last run of each event.</summary>
    public static Dictionary<ItemId, Timestamp> MainRewardsInfo => GetItemsInfo(result => result.mainRewards);

    /// <summary>The time at which each item was last in an event's shop, if it isn't always for sale. Considers only the last run of each event.</summary>
    public static Dictionary<ItemId, Timestamp> ShopItemsInfo => GetItemsInfo(result => result.shopCalculatedItems);

    public override void Init(PromoProgress progress, PromoCompleteMode mode)
    {
        var dig = (GoldDiggerEventProgress)progress;
        mainRewards = [.. dig.MainRewards.Select(item => item.reward.itemId)];
        shopCalculatedItems = dig.ShopCalculatedItems;
        base.Init(progress, mode);
    }

    static Dictionary<ItemId, Timestamp> GetItemsInfo(Func<GoldDiggerEventResult, ItemId[]?> getItems)
    {
        var latest = new Dictionary<ItemId, Timestamp>();
        foreach (var result in Promotions.InstanceReadonly.completed.Values.OfType<GoldDiggerEventResult>())
            foreach (var item in getItems(result) ?? [])
                if (!latest.TryGetValue(item, out var known) || known <= result.completed)
                    latest[item] = result.completed;
        return latest;
    }
}
