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
}
