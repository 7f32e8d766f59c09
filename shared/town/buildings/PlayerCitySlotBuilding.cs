using Corvane.Modules;

namespace Corvane;

/// <summary>The player's building on a lot of the town, which is upgraded level by level.</summary>
/// <remarks>
/// The player starts an upgrade, waits for its end and then finishes it, which raises the level. <see cref="CityBuildingSlotData"/> contains the prices and
/// benefits of the levels.
/// </remarks>
public sealed class PlayerCitySlotBuilding : PlayerCitySlot, IProfitable
{
    /// <summary>The level of the building, or 0 before it is built.</summary>
    public int level { get; internal set => field = Math.Max(0, value); }

    /// <summary>The time at which the running upgrade can be finished, or <see cref="Timestamp.Null"/> if none is running.</summary>
    public Timestamp stepTime { get; internal set; }

    public new CityBuildingSlotData? data => base.data as CityBuildingSlotData;

    /// <summary>The settings of the next level, not of the current one. Null at the highest level.</summary>
    public CityBuildingSlotLevelData? LevelData => Levels.At(level);

    /// <summary>The settings of the current level, or null before the building is built.</summary>
    CityBuildingSlotLevelData? BuiltLevelData => Levels.At(level - 1);

    /// <summary>The settings of the levels that players can reach. Index 0 is level 1.</summary>
    CityBuildingSlotLevelData[] Levels => data?.availableLevels ?? [];

    public override int population => BuiltLevelData?.population ?? 0;

    /// <summary>The population that the next level adds to that of the current one.</summary>
    public override int additionalPopulation => LevelData is { } next ? next.population - population : 0;

    public override int prosperity => BuiltLevelData?.prosperity ?? 0;

    public override int buildingLevel => level;

    public override bool IsBuilt => level > 0;

    /// <summary>Whether an upgrade is running or waits for the player to finish it.</summary>
    public override bool BuildInProgress => !stepTime.IsNull;

    public override Duration BaseBuildDuration => LevelData?.duration ?? Duration.Zero;

    public bool CanUpgrade => level < Levels.Length;

    /// <summary>A sort key for buildings that <see cref="CanUpgrade"/>. Those whose next level can be reached soonest have the lowest values.</summary>
    /// <remarks>Upgrades that the player can finish come first, then those that need more time, then buildings without a running upgrade.</remarks>
    public int OrderNearestToComplete
    {
        get
        {
            if (!CanUpgrade)
                return 0; // Has no meaning, because callers leave these buildings out.
            if (BuildInProgress)
                return stepTime.Passed ? 1 : 2;
            // Sorts by district, then by the player level that the lot requires (1 to 99). The factor of 10 keeps even level 1 behind running upgrades.
            return SceneData!.DistrictId * 1000 + SceneData.requiredLevel * 10;
        }
    }

    /// <summary>Starts the upgrade to the next level, or finishes the running one. So each level needs two calls.</summary>
    /// <remarks>
    /// Fails the request if the running upgrade needs more time. A finished upgrade changes the building's population and prosperity. The caller must
    /// update those of the town.
    /// </remarks>
    public void Upgrade()
    {
        var next = LevelData;
        if (next == null)
            RequestBase.Fail("No more levels");
        var info = new TransactionInfo(TransactionSource.CityBuildingBuild, data!.itemId, level);
        if (BuildInProgress)
            FinishUpgrade(next, info);
        else
            StartUpgrade(next, info);
    }

    void StartUpgrade(CityBuildingSlotLevelData next, TransactionInfo info)
    {
        Inventory.Instance.Spend(next.cost, info);
        buildDuration = GetBuildDuration();
        stepTime = Timestamp.Now + buildDuration;
        // Brings points in the town week, as the end of the upgrade does.
        CoreEventBehaviour.TrySimpleDispatch(CoreEventBuilderDayData.EventType.StartBuild, ItemId.None, 1);
    }

    void FinishUpgrade(CityBuildingSlotLevelData next, TransactionInfo info)
    {
        if (!stepTime.Passed)
            RequestBase.Fail("Upgrade not finished");
        Inventory.Instance.Spend(next.finishCost, info);
        Inventory.Instance.Award(next.reward, checkStorage: false, info);
        level++;
        stepTime = Timestamp.Null;
        buildDuration = Duration.Zero;
        CoreEventBehaviour.TrySimpleDispatch(CoreEventBuilderDayData.EventType.EndBuild, ItemId.None, 1);
    }

    /// <summary>Ends the waiting time of the running upgrade for diamonds. Another call of <see cref="Upgrade"/> must finish it.</summary>
    /// <param name="cash">The price in diamonds that the player has seen.</param>
    public void SpeedupUpgrade(int cash)
    {
        if (!SharedUtils.TrySpeedup(stepTime, cash, new TransactionInfo(TransactionSource.CityBuildingSpeedup, data!.itemId, level)))
            RequestBase.Fail("Not enough cash to speed up");
        stepTime = Timestamp.Now;
    }

    /// <summary>Builds the given level at once and for free, for example when the player unlocks a district that already contains the building.</summary>
    /// <remarks>Does nothing if the building is already built.</remarks>
    public override void BuildInitial(int initialLevel)
    {
        if (IsBuilt)
            return;
        level = initialLevel;
        ResetInternal();
    }

    /// <summary>Removes the building and its skins, and cancels a running upgrade.</summary>
    public override void Reset()
    {
        level = 0;
        stepTime = Timestamp.Null;
        ResetInternal();
    }

    /// <summary>Returns the population and prosperity that the next level adds. Empty at the last level.</summary>
    public IEnumerable<ProfitInfo> GetProfitInfo() => LevelData is { } next
        ? ProfitInfo.Get(additionalPopulation, next.prosperity - prosperity)
        : [];
}
