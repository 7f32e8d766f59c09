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

    public Timestamp generated;

    /// <summary>The sequential number of the order.</summary>
    public int i;

    public bool simple;

    public OrderBoardGeneratorType type;

    public bool IsCooldown => !activeTime.Passed;

    /// <summary>Whether the player has the required items. A cooldown isn't considered.</summary>
    public bool CanComplete => Inventory.InstanceReadonly.Enough(required);

    public IEnumerable<ItemStack> AwardWithPerks => Perks.ApplyMoneyPerk(award);

    /// <summary>Everything that the player receives for the order. During some tales, this includes an item that the tale needs.</summary>
    public IEnumerable<ItemStack> AllAwards =>
        Tales.InstanceReadonly.GetReward(this) is { exists: true } taleItem ? AwardWithPerks.Append(taleItem) : AwardWithPerks;

    public void SetCooldown(Duration duration) => activeTime = generated = Timestamp.Now + duration;

    public void Speedup()
    {
        activeTime = Timestamp.Null;
        generated = Timestamp.Now;
    }
}
