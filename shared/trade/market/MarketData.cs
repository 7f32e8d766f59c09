namespace Corvane;

/// <summary>The market: a row of slots that each sell something, renewed from time to time.</summary>
public class MarketData : GameItemSingleton<MarketData>, IHasPrerequisites
{
    /// <summary>Between two free renewals; less than a day.</summary>
    public Duration updateDelay;

    public int baseSlotCount = 4;
    public int firstSlotCost = 1;

    /// <summary>Added to the price for each slot already bought.</summary>
    public int slotCostIncrease = 1;

    public SceneId needCitySlot;
    public DefaultMarketGenerator defaultGenerator = new();
    public SpecialMarketGenerator specialGenerator = new();
    public MaterialMarketGenerator materialGenerator = new();
    public MarketOfferMixer mixer = new();

    /// <summary>In the order in which the market asks them.</summary>
    public IEnumerable<MarketOfferGenerator> Generators => [materialGenerator, specialGenerator, defaultGenerator];

    /// <summary>The player level at which the market can be built.</summary>
    public int Level => CityData.Instance.GetBuildingUnlockLevel(needCitySlot);

    public Requirement? GetRequirement() => Requirement.CityBuildingUnlockedAndBuilt(needCitySlot);

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (updateDelay >= Duration.Days(1))
            result.Invalid(nameof(updateDelay), "(должно быть меньше дня)");
    }
}
