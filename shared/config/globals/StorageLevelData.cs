/*
 * Describes one barn level, an element of GlobalConfigs.storage, whose order defines the levels.
 */
namespace Corvane;

public class StorageLevelData
{
    public int storageLimit;
    /// <summary>
    /// Registered by GlobalConfigs.RegisterBarnItems. Empty by default, so a level without a cost
    /// lists no items.
    /// </summary>
    public ItemStack[] cost = [];
}
