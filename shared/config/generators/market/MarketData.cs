namespace Corvane;

/// <summary>The market: a row of slots that each sell something, renewed from time to time.</summary>
public class MarketData : GameItemSingleton<MarketData>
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
}
