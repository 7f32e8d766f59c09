/*
 * Builds a profile in memory from nothing but index arithmetic, so each call of Create returns new
 * objects with equal values. Create passes the indexes of a range to one factory method per kind
 * of record, and fills the storage inline. No clock, random source or shared state is involved.
 * Changing a count or a formula also changes the size and content of the serialized document, so
 * earlier measurements no longer compare.
 */
namespace Corvane.Bench;

/// <summary>About 200 KB of data like the profile of an advanced player: many small records with mostly default values.</summary>
/// <remarks>The class has only plain properties, so that our serializer and the BSON library write exactly the same document.</remarks>
[SharedSerializable(SharedSerializableMode.Public)]
public class SampleProfile
{
    public string Name { get; set; } = "";
    public int Level { get; set; }
    /// <summary>
    /// Needs a long, because the sample value of 5,000,000,000 exceeds the range of an int.
    /// </summary>
    public long Experience { get; set; }
    public List<SampleEntity> Entities { get; set; } = [];
    public Dictionary<string, SampleQuest> Quests { get; set; } = [];
    public Dictionary<string, int> Storage { get; set; } = [];
    public List<SampleOrder> Orders { get; set; } = [];

    /// <summary>
    /// ToDictionary throws on duplicate keys, so the multiplied indexes must stay distinct. Index 1
    /// gives the quest key "00001EEF" and the storage key "00019919".
    /// </summary>
    public static SampleProfile Create() => new()
    {
        Name = "Riverside",
        Level = 48,
        Experience = 5_000_000_000,
        Entities = [.. Enumerable.Range(0, 2280).Select(CreateEntity)],
        Quests = Enumerable.Range(0, 400).ToDictionary(i => $"{i * 7919:X8}", CreateQuest),
        Storage = Enumerable.Range(0, 400).ToDictionary(i => $"{i * 104729:X8}", i => i % 90),
        Orders = [.. Enumerable.Range(0, 200).Select(CreateOrder)],
    };

    /// <summary>
    /// Index 120 gives X 0, Y 2, a rotated entity, ReadyAt 1,700,000,120 and products 120 to 122.
    /// Index 121 leaves the last three at false, 0 and null.
    /// </summary>
    static SampleEntity CreateEntity(int i) => new()
    {
        Number = i + 1,
        ItemId = i * 7919,
        X = i % 60,
        Y = i / 60,
        Rotated = i % 3 == 0,
        ReadyAt = i % 4 == 0 ? 1_700_000_000 + i : 0,
        Slots = i % 10 == 0 ? new() { Unlocked = 3, Products = [i, i + 1, i + 2] } : null,
    };

    /// <summary>
    /// Finished isn't set, so it stays 0.
    /// </summary>
    static SampleQuest CreateQuest(int i) => new() { Stage = i % 5, Progress = i % 7, Started = 1_700_000_000 + i, Rewarded = i % 2 == 0 };

    /// <summary>
    /// Order 2 gets a reward of 21 and the items 2, 33 and 64, in amounts of 1, 2 and 3.
    /// </summary>
    static SampleOrder CreateOrder(int i) => new()
    {
        Customer = $"customer {i}",
        Reward = i * 10.5,
        Goods = [.. Enumerable.Range(0, 3).Select(n => new SampleStack { ItemId = n * 31 + i, Amount = n + 1 })],
    };
}

[SharedSerializable(SharedSerializableMode.Public)]
public class SampleEntity
{
    public int Number { get; set; }
    public int ItemId { get; set; }
    public int X { get; set; }
    public int Y { get; set; }
    public bool Rotated { get; set; }
    public int ReadyAt { get; set; }
    public int Level { get; set; }
    public string? Skin { get; set; }
    /// <summary>
    /// Null for nine of ten sample entities.
    /// </summary>
    public SampleSlots? Slots { get; set; }
}

[SharedSerializable(SharedSerializableMode.Public)]
public class SampleSlots
{
    public int Unlocked { get; set; }
    public List<int> Products { get; set; } = [];
}

[SharedSerializable(SharedSerializableMode.Public)]
public class SampleQuest
{
    public int Stage { get; set; }
    public int Progress { get; set; }
    public int Started { get; set; }
    public int Finished { get; set; }
    public bool Rewarded { get; set; }
}

[SharedSerializable(SharedSerializableMode.Public)]
public class SampleOrder
{
    public string Customer { get; set; } = "";
    public double Reward { get; set; }
    public List<SampleStack> Goods { get; set; } = [];
}

[SharedSerializable(SharedSerializableMode.Public)]
public class SampleStack
{
    public int ItemId { get; set; }
    public int Amount { get; set; }
}
