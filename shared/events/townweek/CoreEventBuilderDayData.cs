namespace Corvane;

/// <summary>A day of the great event that rewards building.</summary>
public class CoreEventBuilderDayData
{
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
