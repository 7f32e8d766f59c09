using Corvane.Modules;

namespace Corvane;

/// <summary>A ship of the port. The player loads it with the required items, and it returns with awards.</summary>
/// <remarks>
/// The ship is loaded while <see cref="finishTime"/> is null, and at sea until that time has passed. Then the player unloads it. After the last award, another
/// instance with the next order replaces this one.
/// </remarks>
[SharedSerializable]
public sealed class CargoportShip
{
    public CargoportItem[] required { get; internal set; } = [];

    public CargoportItem[] award { get; internal set; } = [];

    /// <summary>The time at which the ship returns. Null while it is being loaded.</summary>
    public Timestamp finishTime { get; internal set; }

    /// <summary>The time at which the ship got this order.</summary>
    public Timestamp generated { get; internal set; }

    /// <summary>Whether all required items have been loaded.</summary>
    public bool RequiredDone => required.All(slot => slot.done);

    /// <summary>Whether all awards have been unloaded.</summary>
    public bool AwardDone => award.All(slot => slot.done);

    /// <summary>Whether the ship has returned, so that the player can unload it.</summary>
    public bool IsFinish => !finishTime.IsNull && finishTime.Passed && RequiredDone;

    bool IsAtSea => finishTime.IsActive;

    public IEnumerable<ItemStack> RequiredItems => required.Select(slot => slot.item);

    /// <summary>The items that still have to be loaded.</summary>
    public IEnumerable<ItemStack> Missing => required.Where(slot => !slot.done).Select(slot => slot.item);

    /// <summary>Whether the player can unload or load something now.</summary>
    public bool NeedAction => IsFinish || (!IsAtSea && Missing.Any(Inventory.InstanceReadonly.Enough));

    /// <summary>Whether the ship is being loaded and the player has all missing goods. Called whenever the wallet changes, so it doesn't allocate.</summary>
    public bool CanComplete
    {
        get
        {
            foreach (var slot in required)
                if (!slot.done && Inventory.InstanceReadonly.Count(slot.item) < GetMissing(slot.item))
                    return false;
            return finishTime.IsNull;
        }
    }

    /// <summary>Returns how much of the item in a slot the slots before it still need.</summary>
    public int GetMissingBefore(int slot) =>
        required.Take(slot).Where(other => !other.done && other.item.itemId == required[slot].item.itemId).Sum(other => other.item.amount);

    /// <summary>Returns how much of an item the ship still needs. Several slots can ask for the same item.</summary>
    int GetMissing(ItemStack item)
    {
        int amount = 0;
        foreach (var slot in required)
            if (!slot.done && slot.item.EqualsType(item))
                amount += slot.item.amount;
        return amount;
    }
}
