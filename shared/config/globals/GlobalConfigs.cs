namespace Corvane;

/// <summary>General settings of the game, and the records that code refers to directly.</summary>
public partial class GlobalConfigs : GameItemSingleton<GlobalConfigs>, IStockExchangeCurrency, IGlobalData<GlobalConfigData>
{
    // Languages and web pages. Empty addresses are hidden.

    /// <summary>The codes of the languages for which each <see cref="LkeyStringCollection"/> has a text.</summary>
    public static readonly List<string> LocaleISOCodes = ["Eng", "Rus"];

    /// <summary>The text with which phones ask for permission to personalize ads. Nothing uses it on computers.</summary>
    public static readonly Lkey AttXcodePermissions =
        "Your data will be used to provide you a better and personalized ad experience.";

    public Locale? defaultLocale;
    public Locale[] locales = [];

    /// <summary>The language codes that the support chat uses for the game's languages.</summary>
    public LocaleMap? helpshiftLocales;

    public string policyURL = "";
    public string rulesURL = "";
    public string fbURL = "";
    public string instaURL = "";

    // Records that code refers to directly.

    public HomeSceneData homeScene = null!;
    public CommonItems items = new();
    public CommonSlots slots = new();
    public CommonEntities entities = new();
    public CommonCharacters characters = new();
    public CommonMovables movables = new();
    public CommonTales tales = new();

    // New players and avatars.

    /// <summary>The index of the farm expansion over which the camera starts.</summary>
    public int cameraStartExpansionId;

    public ItemStack[] newPlayerResources = [];

    /// <summary>The avatars that every player can use from the start.</summary>
    public ItemStack[] defaultAvatars = [];

    /// <summary>The avatar of players who haven't chosen one.</summary>
    public AvatarData DefaultAvatar = null!;

    /// <summary>The player level from which players can choose an avatar.</summary>
    public int AvatarsLevelRequired = 5;

    // Levels and gifts.

    /// <summary>The player levels. The first element is level 1. To look up a level, use <see cref="GetLevelData"/>.</summary>
    public LevelData[] levels = [];

    /// <summary>The prosperity of a town without any buildings.</summary>
    public int basePlayerProsperity = 1;

    /// <summary>The barn levels. The first element is the barn of a new player.</summary>
    public StorageLevelData[] storage = [];

    /// <summary>The rewards for players whose farm was rearranged by an update.</summary>
    public MigrationReward[] farmMigrationRewards = [];

    /// <summary>The gifts for players who have reached a certain level in the version from an app store.</summary>
    public StoreReward[] storeRewards = [];

    // Prices in diamonds, and slots that players can buy.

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

    // Promotions that open automatically, and videos.

    /// <summary>The number of promotions that may open automatically per session. After that, only those open that the player hasn't seen yet.</summary>
    public int ForceShowLimit = 5;

    /// <summary>The minimum time between two promotions that open automatically.</summary>
    public Duration ForceShowTimeout = Duration.Minutes(5);

    /// <summary>How many times one promotion may open automatically within <see cref="ForceShowTimeoutPerPeriod"/>.</summary>
    public int ForceShowLimitPerPeriod = 2;

    public Duration ForceShowTimeoutPerPeriod = Duration.Hours(12);

    /// <summary>The rewarded video that the main screen sometimes offers.</summary>
    public AdvertisementData? hudAdvertisement;

    /// <summary>The share of sessions with videos, in percent. Nothing uses it yet.</summary>
    public int PercentSessionWithVideo = 10;

    /// <summary>The web page of Farrowind, another game that this one advertises.</summary>
    public string farrowindAppPromoURL = "";

    /// <summary>The code that brings players a gift in Farrowind.</summary>
    [ObsoleteMark]
    public string farrowindPromoCode = "";

    // The question for a review.

    /// <summary>The player level from which players are asked for a review.</summary>
    public int RateUsMinLevel = 5;

    /// <summary>The minimum time until players who have given a definite answer are asked again.</summary>
    public Duration RateUsPeriod = Duration.Hours(12);

    /// <summary>The minimum time until players who have postponed the answer are asked again.</summary>
    public Duration NoRateUsPeriod = Duration.Hours(12);

    /// <summary>How often the question is repeated if players postpone the answer. After that, it returns only with a new level.</summary>
    public int NoRateUsMaxCount = 2;

    // Connection and device.

    /// <summary>The duration after which an unanswered request makes the client show the icon for a slow network.</summary>
    public Duration WifiLoaderRequestTimeout = Duration.Seconds(10);

    /// <summary>The duration of an attempt to reconnect after which the client shows the icon for a slow network.</summary>
    public Duration WifiLoaderReconnectTimeout = Duration.Seconds(5);

    /// <summary>The game reconnects if it was in the background for longer than this.</summary>
    public Duration MinimalSleepTimeoutForReconnect = Duration.Seconds(20);

    /// <summary>The time without a click after which the player counts as idle.</summary>
    public Duration GameIdleTime = Duration.Seconds(90);

    /// <summary>How strongly the direction of sounds changes on headphones that follow the head's movements. Nothing uses it yet.</summary>
    public float spatialRate = 2;

    /// <summary>The word that players type to confirm which of two towns they keep.</summary>
    public string socialConfirm = "confirm";

    // Settings that operators can change while the server runs.

    public Global<GlobalConfigData> global = new();

    public GlobalConfigData Data => global.GetData(itemId)!;
    public IGlobal Global => global;
    public Guid BucketGuid => itemId.ToGuid();
    public bool ShowInAdminMenu => true;

    /// <summary>The price of coins. It is created at the first use, because <see cref="currencyCashCost"/> must be loaded.</summary>
    SimpleStockExchange? _moneyExchange;

    public SpeedupCostData[] GetSpeedupCosts(SpeedupType type) => type switch
    {
        SpeedupType.Market => marketSpeedupCosts,
        SpeedupType.Hydroplane => hydroplaneSpeedupCosts,
        SpeedupType.Expedition => expeditionCraftSpeedupCosts,
        _ => speedupCosts,
    };

    /// <summary>Returns the language with the given ISO code, or the default language if the game doesn't have that language.</summary>
    public Locale? GetLocale(string? lang) =>
        locales.FirstOrDefault(locale => string.Equals(locale.isoCode, lang, StringComparison.OrdinalIgnoreCase)) ?? defaultLocale;

    public IStockExchangeInfo? Exchange(CurrencyType currency) => currency switch
    {
        CurrencyType.ExpeditionEnergy => expeditionEnergyData.exchange,
        CurrencyType.Money => _moneyExchange ??= new(currencyCashCost[CurrencyType.Money], int.MaxValue),
        _ => null,
    };

    /// <summary>Registers the items that players get at the start and for new levels, so that other records may require them.</summary>
    public override void PreValidate(Validation.Context context)
    {
        base.PreValidate(context);
        context.AddUsage(newPlayerResources, this, 1, required: false);
        for (int level = 1; level <= levels.Length; level++)
            context.AddUsage(levels[level - 1].awards, this, level, required: false);
        // Some sources of the items for barn upgrades, such as the season pass, aren't registered. Without this entry, the validation could
        // report that nothing gives these items. The entry has the highest possible level, so that every registered source takes precedence.
        foreach (var level in storage)
            context.AddUsage(level.cost, this, int.MaxValue, required: false);
    }
}
