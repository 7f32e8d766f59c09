using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>Remembers which shop offers and avatars are new to the player, and which gifts the player hasn't collected yet.</summary>
[ModuleVersion(1)]
public sealed partial class Variables : Module<Variables>,
    IServerEventObserver<Inventory.Transaction>, IServerEventObserver<Inventory.ItemSpentEvent>
{
    /// <summary>How many copies of each farm object the player could own when last looking at its offer in the shop.</summary>
    /// <remarks>The offer is new if the player can own more copies now.</remarks>
    public ItemCollection<GameItem, int> shopNotifies { get; internal set; } = new();

    /// <summary>The avatars that the player has received but not looked at yet.</summary>
    public List<ItemId> newAvatars { get; internal set; } = [];

    /// <summary>The gifts from the app store that the player hasn't collected yet, as indexes into <see cref="GlobalConfigs.storeRewards"/>.</summary>
    public OrderedHashSet<int> storeRewardIndexes { get; internal set; } = new();

    /// <summary>Whether the offer can be marked as new. The player must meet its requirements and, if it costs rubies, be able to pay the price.</summary>
    public static bool ItemNotifyAvailable(ShopItemData element)
    {
        if (!SharedUtils.Satisfied(element.GetRequirement()))
            return false;
        var cost = element.Cost?.ToList() ?? [];
        var ruby = GlobalConfigs.Instance.items.ruby;
        return !cost.Exists(stack => ruby != null && stack.itemId == ruby.itemId) || Inventory.InstanceReadonly.Enough(cost);
    }

    /// <summary>Returns the number of new offers on the page. Always 0 for pages of the town, because only farm objects are marked as new.</summary>
    public int CountUnseenNotifies(ShopPageData? page) =>
        page is null or { isCity: true } ? 0 : NotifiedOffers(page).Count(offer => shopNotifies[offer.entity] < offer.limit);

    public int CountUnseenNotifies() => ShopData.Instance.pages.Sum(CountUnseenNotifies);

    /// <summary>Whether the page or one of its subpages has new offers.</summary>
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

    /// <summary>Marks all current offers for the farm as seen if the module was saved in the format of version 0.</summary>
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

    /// <summary>Marks the offers of a shop page as seen.</summary>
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

    /// <summary>Marks all new avatars as seen.</summary>
    public sealed class ViewNewAvatars : Request
    {
        protected override void Process(Variables variables) => variables.newAvatars.Clear();
    }
}
