namespace Corvane;

/// <summary>A building that takes many kinds of goods for points, and turns a full load of points into a product: the feed mills.</summary>
public class ManufactureData : BuildingData
{
    public enum FeedType
    {
        CowsAndChicks = 0,
        LamasAndPigs = 1,
    }

    public struct IncomingStack
    {
        public ItemStack item;

        /// <summary>For each unit.</summary>
        public int point;
    }

    public class Manufacture
    {
        /// <summary>What one full load gives.</summary>
        public ItemStack[] reward = [];

        public IncomingStack[] incoming = [];

        /// <summary>Points that make a full load.</summary>
        public int capacity;

        /// <summary>Finished loads that fit in.</summary>
        public int slotCount;

        public FeedType type;
    }

    [KeyGeneration("[type].[name]_FeedDesc")]
    public Lkey feedDesc = new();

    public Manufacture manufacture = new();
}
