namespace Corvane.Modules;

/// <summary>
/// The player's wallet: currencies, the barn and everything else that is counted, experience and level.
/// </summary>
[ModuleVersion(3)]
public sealed partial class Inventory : Module<Inventory>
{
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

    public override void Deserialize(SerializeMode mode)
    {
        avatars ??= new();
        eventCostItems ??= new();
        currency ??= new();
        items ??= new();
        pendingChests ??= [];
    }
}
