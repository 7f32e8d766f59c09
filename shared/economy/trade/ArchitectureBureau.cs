namespace Corvane.Modules;

/// <summary>The bureau, which gives series of orders against time, with a chest for a whole series.</summary>
public sealed partial class ArchitectureBureau : Module<ArchitectureBureau>
{
    /// <summary>The current order; it stays when the series is complete.</summary>
    public Order? order { get; internal set; }

    /// <summary>Orders of the series that are complete.</summary>
    public int completed { get; internal set; }

    /// <summary>Orders in the series.</summary>
    public int targetCount { get; internal set; }

    /// <summary>End of the series; null before the first one.</summary>
    public Timestamp endTime { get; internal set; }

    /// <summary>Items that the series has asked for already.</summary>
    public List<ItemData> usedItems { get; internal set; } = [];

    /// <summary>Which message each character says next.</summary>
    public ItemCollection<CharacterData, int> messages { get; internal set; } = new();

    public override void Deserialize(SerializeMode mode)
    {
        usedItems ??= [];
        messages ??= new();
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class Order
    {
        public ItemStack[] required = [];

        /// <summary>The reward before perks.</summary>
        public ItemStack[] award = [];

        public CharacterData? character;
    }
}
