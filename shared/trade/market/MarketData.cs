namespace Corvane;

/// <summary>The settings of the market, which sells items in slots and replaces its offers regularly.</summary>
public class MarketData : GameItemSingleton<MarketData>, IHasPrerequisites
{
    /// <summary>The time between two free refreshes. Must be less than a day.</summary>
    public Duration updateDelay;

    public int baseSlotCount = 4;
    public int firstSlotCost = 1;

    /// <summary>The amount by which the price increases with each slot that the player buys.</summary>
    public int slotCostIncrease = 1;

    public SceneId needCitySlot;
    public DefaultMarketGenerator defaultGenerator = new();
    public SpecialMarketGenerator specialGenerator = new();
    public MaterialMarketGenerator materialGenerator = new();
    public MarketOfferMixer mixer = new();

    /// <summary>All generators, in the order in which the market asks them for an offer.</summary>
    public IEnumerable<MarketOfferGenerator> Generators => [materialGenerator, specialGenerator, defaultGenerator];

    /// <summary>The player's level from which the market can be built.</summary>
    public int Level => CityData.Instance.GetBuildingUnlockLevel(needCitySlot);

    public Requirement? GetRequirement() => Requirement.CityBuildingUnlockedAndBuilt(needCitySlot);

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (updateDelay >= Duration.Days(1))
            result.Invalid(nameof(updateDelay), "(должно быть меньше дня)");
    }
}
