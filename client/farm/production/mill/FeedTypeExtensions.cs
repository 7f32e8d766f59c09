namespace Corvane.Gui.Farm;

public static class FeedTypeExtensions
{
    /// <summary>Returns whether the player's level is high enough for the animals that eat a type of feed.</summary>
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
