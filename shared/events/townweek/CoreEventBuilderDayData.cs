/*
 * Pairs each building action with its points in one rule, so that of this day's rules only the one
 * with the event's EventType gives points, times the event's count.
 */
namespace Corvane;

/// <summary>A day of the town week that rewards building.</summary>
public class CoreEventBuilderDayData : CoreEventDayData
{
    /// <summary>
    /// Decorations, trees and fields bring none, because StartBuild.TryDispatch doesn't report
    /// them.
    /// </summary>
    public int startBuildingPoints;
    public int endBuildingPoints;
    public int buySlotPoints;
    public int openDistrictPoints;
    public int extendPoints;
    public int storageUpgradePoints;
    public int factoryUpgradePoints;

    /// <summary>
    /// The rules copy the numbers when they are created, so a list keeps its old ones if a field
    /// changes later.
    /// </summary>
    public override List<CoreEventBehaviour.Base> Behaviours =>
    [
        new CoreEventBehaviour.Simple<EventType>(storageUpgradePoints, EventType.UpgradeStorage),
        new CoreEventBehaviour.Simple<EventType>(openDistrictPoints, EventType.OpenDistrict),
        new CoreEventBehaviour.StartBuild(startBuildingPoints),
        new CoreEventBehaviour.EndBuild(endBuildingPoints),
        new CoreEventBehaviour.Simple<EventType>(extendPoints, EventType.FarmExtension),
        new CoreEventBehaviour.Simple<EventType>(buySlotPoints, EventType.BuyFactorySlot),
        new CoreEventBehaviour.Simple<EventType>(factoryUpgradePoints, EventType.UpgradeFactory),
    ];

    /// <summary>
    /// Analytics get these names through ToString, so renaming a member changes the reported
    /// source.
    /// </summary>
    public enum EventType
    {
        UpgradeStorage = 0,
        OpenDistrict = 1,
        FarmExtension = 2,
        StartBuild = 3,
        EndBuild = 4,
        BuyFactorySlot = 5,
        UpgradeFactory = 6,
    }
}
