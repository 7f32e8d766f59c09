using Corvane.Modules;

namespace Corvane;

/// <summary>The state of a lot with a building that the player upgrades level by level.</summary>
public sealed class PlayerCitySlotBuilding : PlayerCitySlot, IProfitable
{
    /// <summary>The level of the building, or 0 before it is built.</summary>
    public int level { get; internal set => field = Math.Max(0, value); }

    /// <summary>The time at which the current upgrade ends, or null.</summary>
    public Timestamp stepTime { get; internal set; }

    public new CityBuildingSlotData? data => base.data as CityBuildingSlotData;

    /// <summary>The settings of the next level, or null at the last one.</summary>
    public CityBuildingSlotLevelData? LevelData => Levels.At(level);

    public override int population => Levels.At(level - 1)?.population ?? 0;

    public override int additionalPopulation => (LevelData?.population ?? population) - population;

    public override int prosperity => Levels.At(level - 1)?.prosperity ?? 0;

    public override int buildingLevel => level;

    public override bool IsBuilt => level > 0;

    public override bool BuildInProgress => !stepTime.IsNull;

    public override Duration BaseBuildDuration => LevelData?.duration ?? Duration.Zero;

    public bool CanUpgrade => level < Levels.Length;

    /// <summary>A sort key: finished upgrades first, then running ones, then others by district. Only for buildings that <see cref="CanUpgrade"/>.</summary>
    public int OrderNearestToComplete
    {
        get
        {
            if (!CanUpgrade)
                return 0; // Has no meaning, because callers leave out these buildings.
            if (BuildInProgress)
                return stepTime.Passed ? 1 : 2;
            // Within a district, buildings for lower player levels come first. These levels are below 100. The factor 10 keeps the keys above 2.
            return SceneData!.DistrictId * 1000 + SceneData.requiredLevel * 10;
        }
    }

    CityBuildingSlotLevelData[] Levels => data?.availableLevels ?? [];

    /// <summary>Starts the upgrade to the next level, or finishes the running one. So each level needs two calls.</summary>
    /// <remarks>
    /// Fails the request if the running upgrade needs more time. A finished upgrade changes the building's population and prosperity. The caller must
    /// update those of the town.
    /// </remarks>
    public void Upgrade()
    {
        if (LevelData is not { } next)
            throw new AssertionException("No more levels");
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

    /// <summary>Ends the waiting time of the running upgrade. The player must still finish it with <see cref="Upgrade"/>.</summary>
    /// <param name="cash">The price in diamonds that the player has seen.</param>
    public void SpeedupUpgrade(int cash)
    {
        if (!SharedUtils.TrySpeedup(stepTime, cash, new TransactionInfo(TransactionSource.CityBuildingSpeedup, data!.itemId, level)))
            RequestBase.Fail("Not enough cash to speed up");
        stepTime = Timestamp.Now;
    }

    public override void BuildInitial(int level)
    {
        if (IsBuilt)
            return;
        this.level = level;
        ResetInternal();
    }

    public override void Reset()
    {
        level = 0;
        stepTime = Timestamp.Null;
        ResetInternal();
    }

    public IEnumerable<ProfitInfo> GetProfitInfo() => LevelData is { } next
        ? ProfitInfo.Get(next.population - population, next.prosperity - prosperity)
        : [];
}
