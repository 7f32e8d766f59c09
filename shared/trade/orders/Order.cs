using Corvane.Modules;

namespace Corvane;

/// <summary>A request for goods on the order board.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class Order
{
    public ItemStack[] required = [];

    /// <summary>The reward before perks.</summary>
    public ItemStack[] award = [];

    public OrderCharacter? character;

    /// <summary>End of the place's waiting time; null when there is none.</summary>
    public Timestamp activeTime;

    public Timestamp generated;

    /// <summary>The order's number.</summary>
    public int i;

    public bool simple;

    public OrderBoardGeneratorType type;

    public bool IsCooldown => !activeTime.Passed;

    /// <summary>The goods are there. The waiting time doesn't matter here.</summary>
    public bool CanComplete => Inventory.InstanceReadonly.Enough(required);

    public IEnumerable<ItemStack> AwardWithPerks => Perks.ApplyMoneyPerk(award);

    public void SetCooldown(Duration duration) => activeTime = generated = Timestamp.Now + duration;

    public void Speedup()
    {
        activeTime = Timestamp.Null;
        generated = Timestamp.Now;
    }
}
