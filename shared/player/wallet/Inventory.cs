using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>
/// The player's wallet: currencies, the barn and everything else that is counted, experience and level.
/// </summary>
/// <remarks>
/// <see cref="WalletCounts"/>, <see cref="WalletAwards"/> and <see cref="WalletSpending"/> hold the operations
/// through which all rules ask, give and take.
/// </remarks>
[ModuleVersion(3)]
public sealed partial class Inventory : Module<Inventory>, IKeepsBeginnings, IServerEventObserver<PerkWillChangeEvent>
{
    /// <summary>No content has so many levels. It may have fewer than a player has reached.</summary>
    const int MostLevel = 1_000_000;

    /// <summary>Gathered toward the next level; only a level-up request turns it into levels.</summary>
    public int experience { get; internal set; }

    public OrderedHashSet<ItemId> avatars { get; internal set; } = new();

    public int level { get; internal set; }

    public EventCostItemAmount.Collection eventCostItems { get; internal set; } = new();

    /// <summary>Barn units in use: the counts of all items that are kept in the barn.</summary>
    public int storage { get; internal set; }

    /// <summary>Index of the barn's upgrade in the table of the global settings.</summary>
    public int storageLevel { get; internal set; }

    public CurrencyAmount.Array currency { get; internal set; } = new();

    public ItemCollection<GameItem, int> items { get; internal set; } = new();

    /// <summary>Chests awarded and not yet opened, oldest first.</summary>
    public List<PendingChestData> pendingChests { get; internal set; } = [];

    /// <summary>The oldest first. The others wait until the town has grown.</summary>
    public IEnumerable<PendingChestData> ChestsToOpen => pendingChests.Where(pending => pending.chest is { CanOpen: true });

    /// <summary>What the running request has awarded; null when its answer doesn't tell.</summary>
    [NonSerialized] internal List<ItemStack>? collectedAwards;

    public int storageLimit => GetStorageLimit(storageLevel);

    public int cash => currency[CurrencyType.Cash].Count;

    public int money => currency[CurrencyType.Money].Count;

    public int blastEnergy => currency[CurrencyType.BlastEnergy].Count;

    public int storyPoints => currency[CurrencyType.StoryPoints].Count;

    public int expeditionEnergy => currency[CurrencyType.ExpeditionEnergy].Count;

    public bool MaxLevelReached => level >= GlobalConfigs.Instance.levels.Length;

    public int MaxExperienceAtCurrentLevel => GlobalConfigs.Instance.MaxExperienceAtLevel(level);

    public bool AvailableLevelUp => experience >= MaxExperienceAtCurrentLevel && !MaxLevelReached;

    /// <summary>The level that the experience is enough for.</summary>
    public int LevelWithExperience
    {
        get
        {
            var config = GlobalConfigs.Instance;
            int reached = level, left = experience;
            while (reached < config.levels.Length && left >= config.MaxExperienceAtLevel(reached))
                left -= config.MaxExperienceAtLevel(reached++);
            return reached;
        }
    }

    /// <summary>The room in a barn of that level, with the player's perks.</summary>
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
        // Later patches bring what the server has counted.
        if (mode is not (SerializeMode.Server or SerializeMode.ClientFull))
            return;
        (level, experience) = (Math.Clamp(level, 0, MostLevel), Math.Max(experience, 0));
        foreach (var (_, amount) in currency)
            amount.count = Math.Max(amount.count, 0);
        foreach (var item in items.Where(pair => pair.Value < 0).Select(pair => pair.Key).ToArray())
            items.Remove(item);
        storage = WalletMath.Saturate(items.Where(pair => pair.Key is ItemData).Sum(pair => (long)pair.Value));
    }

    /// <summary>Energy and lives grow from a moment on.</summary>
    void IKeepsBeginnings.CorrectBeginnings(Func<Timestamp, Timestamp> correct)
    {
        foreach (var amount in currency.Select(pair => pair.value).Concat<AccumulatableAmount>(eventCostItems.Values))
            amount.updated = correct(amount.updated);
    }

    /// <summary>Energy that grew under the old limit is settled before a perk moves it.</summary>
    public bool Event(PerkWillChangeEvent data) => data.type == PerkType.BlastEnergyLimit &&
        currency[CurrencyType.BlastEnergy].OnLimitWillChange(data.remove);

    /// <summary>Takes every level that the experience is enough for.</summary>
    /// <returns>The awards of these levels, level by level.</returns>
    public List<ItemStack> LevelUpdate()
    {
        var awards = new List<ItemStack>();
        int oldLevel = level;
        while (!MaxLevelReached && GlobalConfigs.Instance.GetLevelData(level + 1, out var next) && experience >= next.needExp)
        {
            awards.AddRange(next.awards);
            level++;
            experience -= next.needExp;
        }
        if (level == oldLevel)
            RequestBase.Fail("Level already achieved");

        for (int reached = oldLevel + 1; reached <= level; reached++)
            CheckStoreRewards(reached);
        AnalyticsEvent.LevelUp(level).ServerTrack();
        this.Award(awards.Group(), checkStorage: false, TransactionSource.LevelUp);
        DispatchServerEvent(new LevelUpEvent());
        return awards;
    }

    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        if (v == 0)
            currency[CurrencyType.BlastEnergy].ResetTo(GlobalConfigs.Instance.newPlayerResources
                .FirstOrDefault(stack => stack.IsCurrency(CurrencyType.BlastEnergy)).amount);
        if (v <= 2)
            MoveEventLives();
    }

    /// <summary>Lives of events were one currency once; now each event has its own.</summary>
    void MoveEventLives()
    {
        var cost = Promotions.InstanceReadonly.progress.Keys.OfType<IEventWithCost>().FirstOrDefault()?.EventCurrencyCost;
        if (cost?.eventCostItem is not { } item)
            return;

        var lives = currency[CurrencyType.EventHP];
        eventCostItems.GetOrAdd(item).Award(lives.Count, info: null);
        lives.ResetTo(0);
    }

    /// <summary>Marks the gifts that the player's store gives for a level; the player collects them later.</summary>
    static void CheckStoreRewards(int level)
    {
        var status = Status.InstanceReadonly;
        var rewards = GlobalConfigs.Instance.storeRewards;
        for (int i = 0; i < rewards.Length; i++)
            if (rewards[i].level == level && rewards[i].store == status.store &&
                rewards[i].GameVersionAvailable(status.installVersion))
                Variables.Instance.storeRewardIndexes.Add(i);
    }
}
