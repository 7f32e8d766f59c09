using Corvane.Modules;

namespace Corvane;

/// <summary>A ship: it is loaded with goods, sails, and comes back with as many rewards.</summary>
[SharedSerializable]
public sealed class CargoportShip
{
    public CargoportItem[] required { get; internal set; } = [];

    public CargoportItem[] award { get; internal set; } = [];

    /// <summary>When the ship comes back; null while it is being loaded.</summary>
    public Timestamp finishTime { get; internal set; }

    public Timestamp generated { get; internal set; }

    public bool RequiredDone => required.All(slot => slot.done);

    public bool AwardDone => award.All(slot => slot.done);

    public bool IsFinish => !finishTime.IsNull && finishTime.Passed && RequiredDone;

    public IEnumerable<ItemStack> RequiredItems => required.Select(slot => slot.item);

    /// <summary>What is still to be loaded.</summary>
    public IEnumerable<ItemStack> Missing => required.Where(slot => !slot.done).Select(slot => slot.item);

    /// <summary>There is something to unload, or something that could be loaded now.</summary>
    public bool NeedAction => IsFinish || finishTime.Passed && Missing.Any(Inventory.InstanceReadonly.Enough);

    /// <summary>The player has all that is still to be loaded. Asked whenever the wallet changes, so it allocates nothing.</summary>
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

    /// <summary>Several places may want the same.</summary>
    int GetMissing(ItemStack item)
    {
        int amount = 0;
        foreach (var slot in required)
            if (!slot.done && slot.item.EqualsType(item))
                amount += slot.item.amount;
        return amount;
    }
}
