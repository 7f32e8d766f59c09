namespace Corvane;

/// <summary>The ids of the tips. Profiles contain the names: never rename or reuse one.</summary>
public enum TipId
{
    SowField = 0,
    FeedCows = 1,
    BuildMilkFactory = 2,
    BuildChickenCoop = 3,
    RebuildAppleTree = 4,
    BuildAppleTree = 5,
    CollectApple = 6,
    CollectField = 7,
    BuildSugarFactory = 8,
    BuildBeverageFactory = 9,
    CollectGrass = 10,
    CollectBread = 11,
    CollectOrder = 12,
    ScaffoldSmallHouse = 13,
    BuildSnackFactory = 14,
    HouseProsperity = 15,
    CottageProsperity = 16,
    ScaffoldRayHouse = 17,
    ScaffoldRayHouseUpgrade = 18,
    BuyCows = 19,
    ProduceBread = 20,
    BuildLamasMill = 21,
}
