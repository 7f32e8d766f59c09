using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>The player's wallet: currencies, items, avatars, experience and level.</summary>
/// <remarks>
/// Use the extension methods in <see cref="WalletCounts"/>, <see cref="WalletAwards"/> and <see cref="WalletSpending"/> to check, give and take stacks.
/// </remarks>
[ModuleVersion(3)]
public sealed partial class Inventory : Module<Inventory>, IStoresStartTimes, IServerEventObserver<PerkWillChangeEvent>
{
    /// <summary>The highest level that a loaded profile may contain. It is far above any real level and only guards against invalid data.</summary>
    const int MaxPlausibleLevel = 1_000_000;

    /// <summary>The experience since the last level-up. It can exceed what the next level needs until the player levels up.</summary>
    public int experience { get; internal set; }

    /// <summary>The avatars that the player has got. Those that every player can use aren't included.</summary>
    public OrderedHashSet<ItemId> avatars { get; internal set; } = new();

    public int level { get; internal set; }

    /// <summary>The lives or the energy for timed events, which grow back.</summary>
    public EventCostItemAmount.Collection eventCostItems { get; internal set; } = new();

    /// <summary>The number of items in the barn: the sum of all <see cref="ItemData"/> in <see cref="items"/>.</summary>
    /// <remarks><see cref="WalletAwards"/> and <see cref="WalletSpending"/> update it together with the items.</remarks>
    public int storage { get; internal set; }

    /// <summary>The barn's level, as an index into <see cref="GlobalConfigs.storage"/>.</summary>
    public int storageLevel { get; internal set; }

    /// <summary>The coins, the diamonds, the story points, and the energy of the sorting yard and of expeditions.</summary>
    public CurrencyAmount.Array currency { get; internal set; } = new();

    /// <summary>The amounts of all other things that can be counted: items in the barn, tickets, boosters, stored decorations and skins.</summary>
    public ItemCollection<GameItem, int> items { get; internal set; } = new();

    /// <summary>The chests that the player has received but not opened yet, oldest first.</summary>
    public List<PendingChestData> pendingChests { get; internal set; } = [];

    /// <summary>The chests that the player can open now, oldest first. A chest with decorations must wait until the town has a place for one of them.</summary>
    public IEnumerable<PendingChestData> ChestsToOpen => pendingChests.Where(pending => pending.chest is { CanOpen: true });

    /// <summary>The rewards that the current request has given so far. Null unless its response is a <see cref="RewardsResponse"/>.</summary>
    [NonSerialized] internal List<ItemStack>? collectedAwards;

    public int storageLimit => GetStorageLimit(storageLevel);

    public int cash => currency[CurrencyType.Cash].Count;

    public int money => currency[CurrencyType.Money].Count;

    public int blastEnergy => currency[CurrencyType.BlastEnergy].Count;

    public int storyPoints => currency[CurrencyType.StoryPoints].Count;

    public int expeditionEnergy => currency[CurrencyType.ExpeditionEnergy].Count;

    /// <summary>Returns the capacity of a barn at the given level, including the player's perks.</summary>
    public static int GetStorageLimit(int level) =>
        Perks.ApplyPerk(PerkType.StorageLimit, GlobalConfigs.Instance.storage.Clamp(level).storageLimit);

    public ItemStack Currency(CurrencyType type) => ItemStack.Currency(type, currency[type].Count);

    public override void ServerCreate()
    {
        level = 1;
        foreach (var type in CurrencyAmount.Array.keys)
            currency[type].Init();
        this.Award(GlobalConfigs.Instance.newPlayerResources, checkStorage: false, TransactionSource.PlayerCreation);
    }

    public override void Deserialize(SerializeMode mode)
    {
        avatars ??= new();
        eventCostItems ??= new();
        currency ??= new();
        items ??= new();
        pendingChests ??= [];
        pendingChests.RemoveAll(chest => chest is null);
        // Patches need no repair: the server has already corrected these values.
        if (mode is not (SerializeMode.Server or SerializeMode.ClientFull))
            return;
        level = Math.Clamp(level, 0, MaxPlausibleLevel);
        experience = Math.Max(experience, 0);
        foreach (var (_, amount) in currency)
            amount.count = Math.Max(amount.count, 0);
        foreach (var item in items.Where(pair => pair.Value < 0).Select(pair => pair.Key).ToArray())
            items.Remove(item);
        storage = WalletMath.Saturate(items.Where(pair => pair.Key is ItemData).Sum(pair => (long)pair.Value));
    }

    /// <summary>Corrects the start times of growing energy and lives that were saved while the clock was ahead.</summary>
    void IStoresStartTimes.CorrectStartTimes(Func<Timestamp, Timestamp> correct)
    {
        foreach (var amount in currency.Select(pair => pair.value).Concat<AccumulatableAmount>(eventCostItems.Values))
            amount.updated = correct(amount.updated);
    }

    /// <summary>Updates the sorting yard's energy before a perk changes its limit, because the growth until now depends on the old limit.</summary>
    public bool Event(PerkWillChangeEvent data) => data.type == PerkType.BlastEnergyLimit &&
        currency[CurrencyType.BlastEnergy].OnLimitWillChange(data.remove);

    /// <summary>Gives profiles of version 0 the sorting yard's energy of a new player. Up to version 2, also moves the lives for events.</summary>
    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        int storedVersion = v;
        if (storedVersion == 0)
            currency[CurrencyType.BlastEnergy].ResetTo(GlobalConfigs.Instance.newPlayerResources
                .FirstOrDefault(stack => stack.IsCurrency(CurrencyType.BlastEnergy)).amount);
        if (storedVersion <= 2)
            MoveEventLives();
    }

    /// <summary>Moves the lives for events from the old shared currency to the item of the running event.</summary>
    void MoveEventLives()
    {
        var cost = Promotions.InstanceReadonly.progress.Keys.OfType<IEventWithCost>().FirstOrDefault()?.EventCurrencyCost;
        if (cost?.eventCostItem is not { } item)
            return;

        var lives = currency[CurrencyType.EventHP];
        eventCostItems.GetOrAdd(item).Award(lives.Count, info: null);
        lives.ResetTo(0);
    }
}
