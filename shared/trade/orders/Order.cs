using Corvane.Modules;

namespace Corvane;

/// <summary>An order on the order board.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class Order
{
    public ItemStack[] required = [];

    /// <summary>The award before perks are applied.</summary>
    public ItemStack[] award = [];

    public OrderCharacter? character;

    /// <summary>The time at which the order becomes available, after a cooldown. Null if there is no cooldown.</summary>
    public Timestamp activeTime;

    /// <summary>The time at which the order was generated or, after a cooldown, became available. During the cooldown, it is still ahead.</summary>
    /// <remarks>Analytics measures from then how long the player takes.</remarks>
    public Timestamp generated;

    /// <summary>The number of the order, by which screens recognise it. The player's first order has the number 0.</summary>
    public int i;

    /// <summary>Whether the <see cref="SimpleOrderGenerator"/> has created the order.</summary>
    public bool simple;

    /// <summary>The generator that has created the order.</summary>
    public OrderBoardGeneratorType type;

    public bool IsCooldown => !activeTime.Passed;

    /// <summary>Whether the player has the required items. A cooldown isn't considered.</summary>
    public bool CanComplete => Inventory.InstanceReadonly.Enough(required);

    public IEnumerable<ItemStack> AwardWithPerks => Perks.ApplyMoneyPerk(award);

    /// <summary>Everything that the player receives for the order. During some tales, this includes an item that the tale needs.</summary>
    public IEnumerable<ItemStack> AllAwards =>
        Tales.InstanceReadonly.GetReward(this) is { exists: true } taleItem ? AwardWithPerks.Append(taleItem) : AwardWithPerks;

    /// <summary>Makes the order unavailable for some time.</summary>
    public void SetCooldown(Duration duration) => activeTime = generated = Timestamp.Now + duration;

    /// <summary>Ends the cooldown. The caller takes the price from the player.</summary>
    public void Speedup()
    {
        activeTime = Timestamp.Null;
        generated = Timestamp.Now;
    }
}
