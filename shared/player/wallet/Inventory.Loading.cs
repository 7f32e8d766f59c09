using MongoDB.Bson;

namespace Corvane.Modules;

// Fills the wallet of a new player, and repairs and converts wallets that are loaded.
public sealed partial class Inventory : IStoresStartTimes
{
    /// <summary>The highest level that a loaded profile may contain. It is far above any real level and only guards against invalid data.</summary>
    const int MaxPlausibleLevel = 1_000_000;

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
        if (mode is SerializeMode.Server or SerializeMode.ClientFull)
            RepairNumbers();
    }

    /// <summary>Corrects the start times of growing energy and lives that were saved while the clock was ahead.</summary>
    void IStoresStartTimes.CorrectStartTimes(Func<Timestamp, Timestamp> correct)
    {
        foreach (var amount in currency.Select(pair => pair.value).Concat<AccumulatableAmount>(eventCostItems.Values))
            amount.updated = correct(amount.updated);
    }

    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        int storedVersion = v; // The parameter "version" is the new one.
        if (storedVersion == 0)
            ResetBlastEnergy();
        if (storedVersion <= 2)
            MoveEventLives();
    }

    /// <summary>Replaces numbers that only a damaged profile can contain, and counts the items in the barn.</summary>
    void RepairNumbers()
    {
        level = Math.Clamp(level, 0, MaxPlausibleLevel); // Level 0 does no harm: GlobalConfigs.GetLevelData treats it like level 1.
        experience = Math.Max(experience, 0);
        foreach (var (_, amount) in currency)
            amount.count = Math.Max(amount.count, 0);
        foreach (var item in items.Where(pair => pair.Value < 0).Select(pair => pair.Key).ToArray())
            items.Remove(item);
        storage = WalletMath.Saturate(items.Where(pair => pair.Key is ItemData).Sum(pair => (long)pair.Value));
    }

    /// <summary>Gives the player as much energy for the sorting yard as a new player gets.</summary>
    void ResetBlastEnergy()
    {
        var energy = GlobalConfigs.Instance.newPlayerResources.FirstOrDefault(stack => stack.IsCurrency(CurrencyType.BlastEnergy));
        currency[CurrencyType.BlastEnergy].ResetTo(energy.amount);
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
