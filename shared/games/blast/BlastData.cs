namespace Corvane;

/// <summary>The tile puzzle that is always open.</summary>
public class BlastData : GameItemSingleton<BlastData>, IHasPrerequisites, IStockExchangeCurrency
{
    public SceneId needCitySlot;
    public TicketData? energyTicket;
    public FixedChest? tutorialReward;
    public MixedChestLevelDependencyItem[] rewardByLevel = [];

    /// <summary>The ticket that buys energy for the puzzle.</summary>
    public static ItemId EnergyTicketId => Instance?.energyTicket?.itemId ?? ItemId.None;

    /// <summary>The player level at which the puzzle's building can be built.</summary>
    public int Level => CityData.Instance.GetBuildingUnlockLevel(needCitySlot);

    public Requirement? GetRequirement() => Requirement.CityBuildingUnlockedAndBuilt(needCitySlot);

    /// <summary>Everything that a level may be rewarded with.</summary>
    public IEnumerable<DropTable> GetAllRewardChests() =>
        rewardByLevel.Select(row => row.Value).Prepend<DropTable?>(tutorialReward.ToVariant()).OfType<DropTable>();

    public IStockExchangeInfo? Exchange(CurrencyType currency) => null;
}
