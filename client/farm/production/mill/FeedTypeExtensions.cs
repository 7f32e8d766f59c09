using Corvane.Modules;

namespace Corvane.Gui.Farm;

public static class FeedTypeExtensions
{
    /// <summary>The player has reached the level of the animals that eat it.</summary>
    /// <param name="feed">What a mill makes.</param>
    /// <param name="unlockLevel">Of those animals.</param>
    public static bool IsAnimalUnlocked(this ManufactureData.FeedType feed, out int unlockLevel)
    {
        var entities = GlobalConfigs.Instance.entities;
        unlockLevel = feed switch
        {
            ManufactureData.FeedType.CowsAndChicks => entities.chickenCoop.Level,
            ManufactureData.FeedType.LamasAndPigs => entities.pigFarm.Level,
            _ => 0,
        };
        return Inventory.InstanceReadonly.level >= unlockLevel;
    }
}
