namespace Corvane;

// The prices for ending a waiting time, for currencies, and for slots in factories.
public partial class GlobalConfigs : IStockExchangeCurrency
{
    /// <summary>The prices for ending a waiting time, by its length. Some features have their own prices, see <see cref="GetSpeedupCosts"/>.</summary>
    public SpeedupCostData[] speedupCosts = [];

    public SpeedupCostData[] marketSpeedupCosts = [];
    public SpeedupCostData[] hydroplaneSpeedupCosts = [];
    public SpeedupCostData[] expeditionCraftSpeedupCosts = [];

    /// <summary>The price in diamonds of one unit of each currency, such as a coin.</summary>
    public CurrencyCashCost currencyCashCost = new();

    /// <summary>The price of the energy for expeditions, and how fast the energy grows back.</summary>
    public ExpeditionEnergyData expeditionEnergyData = new();

    /// <summary>The prices of additional slots in factory queues, in the order in which players buy them.</summary>
    public RecipesSlotData[] factorySlotCosts = [];

    /// <summary>The maximum number of slots in the queue of a factory, including those that the player doesn't have to buy.</summary>
    public int factoryMaxSlots = 6;

    /// <summary>The result of <see cref="Exchange"/> for coins. Stored because screens ask for it in every frame.</summary>
    SimpleStockExchange? _moneyExchange;

    public SpeedupCostData[] GetSpeedupCosts(SpeedupType type) => type switch
    {
        SpeedupType.Market => marketSpeedupCosts,
        SpeedupType.Hydroplane => hydroplaneSpeedupCosts,
        SpeedupType.Expedition => expeditionCraftSpeedupCosts,
        _ => speedupCosts,
    };

    /// <summary>Returns how players can buy a currency, or null if these settings don't define a price for it.</summary>
    public IStockExchangeInfo? Exchange(CurrencyType currency) => currency switch
    {
        CurrencyType.ExpeditionEnergy => expeditionEnergyData.exchange,
        CurrencyType.Money => _moneyExchange ??= new(currencyCashCost[CurrencyType.Money], int.MaxValue),
        _ => null,
    };
}
