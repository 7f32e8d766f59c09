using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>Small marks of what the player has been shown and what waits to be collected.</summary>
[ModuleVersion(1)]
public sealed partial class Variables : Module<Variables>,
    IServerEventObserver<Inventory.Transaction>, IServerEventObserver<Inventory.ItemSpentEvent>
{
    /// <summary>For each farm entity in the shop, its limit when the player was last shown the offer.</summary>
    public ItemCollection<GameItem, int> shopNotifies { get; internal set; } = new();

    /// <summary>Avatars received and not looked at yet.</summary>
    public List<ItemId> newAvatars { get; internal set; } = [];

    /// <summary>Gifts of the player's store that wait, as indexes into the global settings.</summary>
    public OrderedHashSet<int> storeRewardIndexes { get; internal set; } = new();

    /// <summary>
    /// The player may buy the entry. One that costs rubies, which are hard to come by, is news only when there are enough.
    /// </summary>
    public static bool ItemNotifyAvailable(ShopItemData element)
    {
        if (!SharedUtils.Satisfied(element.GetRequirement()))
            return false;
        var cost = element.Cost?.ToList() ?? [];
        var ruby = GlobalConfigs.Instance.items.ruby;
        return !cost.Exists(stack => ruby != null && stack.itemId == ruby.itemId) || Inventory.InstanceReadonly.Enough(cost);
    }

    /// <summary>Offers that are new since the player was shown the page. The city's pages have none.</summary>
    public int CountUnseenNotifies(ShopPageData? page) =>
        page is null or { isCity: true } ? 0 : NotifiedOffers(page).Count(offer => shopNotifies[offer.entity] < offer.limit);

    public int CountUnseenNotifies() => ShopData.Instance.pages.Sum(CountUnseenNotifies);

    /// <summary>Also looks at the pages below.</summary>
    public bool HasUnseenNotifies(ShopPageData? page) =>
        page is not null && (page.pages.Any(HasUnseenNotifies) || CountUnseenNotifies(page) > 0);

    public override void Deserialize(SerializeMode mode)
    {
        shopNotifies ??= new();
        newAvatars ??= [];
        storeRewardIndexes ??= new();
    }

    bool IServerEventObserver<Inventory.Transaction>.Event(Inventory.Transaction data)
    {
        if (data.Stack.stackType != StackType.AvatarItem || newAvatars.Contains(data.Stack.itemId))
            return false;
        newAvatars.Add(data.Stack.itemId);
        return true;
    }

    bool IServerEventObserver<Inventory.ItemSpentEvent>.Event(Inventory.ItemSpentEvent data) =>
        data.item.stackType == StackType.AvatarItem && newAvatars.Remove(data.item.itemId);

    /// <summary>Nothing that was on offer before the marks existed counts as new.</summary>
    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        if (v > 0)
            return;
        shopNotifies = new();
        foreach (var page in ShopData.Instance.pages.TakeWhile(page => page is { isCity: false }))
            MarkSeen(page);
    }

    void MarkSeen(ShopPageData page)
    {
        foreach (var (entity, limit) in NotifiedOffers(page))
            shopNotifies[entity] = limit;
    }

    static IEnumerable<(GameItem entity, int limit)> NotifiedOffers(ShopPageData page) =>
        from element in page.availableElements
        where element is ShopEntityItemData { EntityData: not null } && ItemNotifyAvailable(element)
        select ((GameItem)((ShopEntityItemData)element).EntityData!, element.CurrentLimit);

    /// <summary>The player is looking at a page of the shop.</summary>
    public sealed class ResetShopNotifications : Request
    {
        public ItemId pageId;

        protected override void Process(Variables variables)
        {
            var page = GameData.Get<ShopPageData>(pageId, throwOnNotFound: true)!;
            if (!page.isCity)
                variables.MarkSeen(page);
        }
    }

    /// <summary>The player is looking at the avatars.</summary>
    public sealed class ViewNewAvatars : Request
    {
        protected override void Process(Variables variables) => variables.newAvatars.Clear();
    }
}
