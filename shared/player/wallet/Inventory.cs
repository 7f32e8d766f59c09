namespace Corvane.Modules;

/// <summary>The player's wallet: currencies, items, avatars, experience and level.</summary>
/// <remarks>
/// Don't change amounts directly. <see cref="WalletAwards"/> and <see cref="WalletSpending"/> contain the extension methods that give and take stacks,
/// <see cref="WalletCounts"/>, <see cref="WalletContents"/> and <see cref="WalletStorage"/> those that tell what the player has and can store.
/// </remarks>
[ModuleVersion(3)]
public sealed partial class Inventory : Module<Inventory>, IServerEventObserver<PerkWillChangeEvent>
{
    /// <summary>The experience since the last level-up. It can exceed what the next level needs until the player levels up.</summary>
    public int experience { get; internal set; }

    /// <summary>The avatars that the player has got. Those that every player can use aren't included.</summary>
    public OrderedHashSet<ItemId> avatars { get; internal set; } = new();

    public int level { get; internal set; }

    /// <summary>The currencies that players need to play timed events, such as lives or shovels. Only some of them grow back.</summary>
    public EventCostItemAmount.Collection eventCostItems { get; internal set; } = new();

    /// <summary>The number of items in the barn: the sum of all <see cref="ItemData"/> in <see cref="items"/>.</summary>
    /// <remarks>
    /// Each change of the items also changes this number, so that checks needn't add up all items. When a profile is loaded, it is calculated again.
    /// </remarks>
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

    /// <summary>The capacity of the barn. Some rewards can exceed it: see <see cref="WalletAwards"/>.</summary>
    public int storageLimit => GetStorageLimit(storageLevel);

    public int cash => currency[CurrencyType.Cash].Count;

    public int money => currency[CurrencyType.Money].Count;

    public int blastEnergy => currency[CurrencyType.BlastEnergy].Count;

    public int storyPoints => currency[CurrencyType.StoryPoints].Count;

    public int expeditionEnergy => currency[CurrencyType.ExpeditionEnergy].Count;

    /// <summary>Returns the capacity of a barn at the given level, including the player's perks.</summary>
    public static int GetStorageLimit(int level) =>
        Perks.ApplyPerk(PerkType.StorageLimit, GlobalConfigs.Instance.storage.Clamp(level).storageLimit);

    /// <summary>Returns all that the player has of a currency, as a stack.</summary>
    public ItemStack Currency(CurrencyType type) => ItemStack.Currency(type, currency[type].Count);

    /// <summary>Updates the sorting yard's energy before a perk changes its limit, because the growth until now depends on the old limit.</summary>
    /// <returns>Whether the wallet may have changed.</returns>
    public bool Event(PerkWillChangeEvent data) => data.type == PerkType.BlastEnergyLimit &&
        currency[CurrencyType.BlastEnergy].OnLimitWillChange(data.remove);
}
