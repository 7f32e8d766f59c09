namespace Corvane;

/// <summary>The settings of a simulated barn for balance tests.</summary>
public class StorageTestParameters
{
    public class StorageFillPercent : WeightedItem<int>;

    public bool customStorage;
    public int storageLevel = 5;
    public StorageFillPercent[] storageFillPercents = [];
}
