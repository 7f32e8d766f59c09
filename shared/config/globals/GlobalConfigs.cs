namespace Corvane;

/// <summary>The settings that belong nowhere else, and the records that code names directly.</summary>
public class GlobalConfigs : GameItemSingleton<GlobalConfigs>, IStockExchangeCurrency, IGlobalData<GlobalConfigData>
{
    /// <summary>The languages that the game speaks, as content files and stored settings name them.</summary>
    public static readonly List<string> LocaleISOCodes = ["Eng", "Rus"];

    public static readonly Lkey AttXcodePermissions =
        "Your data will be used to provide you a better and personalized ad experience.";

    public Locale? defaultLocale;
    public Locale[] locales = [];
    public LocaleMap? helpshiftLocales;
    public string policyURL = "";
    public string rulesURL = "";
    public string fbURL = "";
    public string instaURL = "";
    public HomeSceneData homeScene = null!;
    public CommonItems items = new();
    public CommonSlots slots = new();
    public CommonEntities entities = new();
    public CommonCharacters characters = new();
    public CommonMovables movables = new();
    public CommonTales tales = new();

    /// <summary>The camera starts over this area of the farm.</summary>
    public int cameraStartExpansionId;

    public ItemStack[] newPlayerResources = [];

    /// <summary>Every player may wear them.</summary>
    public ItemStack[] defaultAvatars = [];

    /// <summary>The word that players type to confirm that they link a social account.</summary>
    public string socialConfirm = "confirm";

    public float spatialRate = 2;

    /// <summary>The first entry is level 1.</summary>
    public LevelData[] levels = [];

    /// <summary>Before any building adds to it.</summary>
    public int basePlayerProsperity = 1;

    public StorageLevelData[] storage = [];
    public SpeedupCostData[] speedupCosts = [];
    public SpeedupCostData[] marketSpeedupCosts = [];
    public SpeedupCostData[] hydroplaneSpeedupCosts = [];
    public SpeedupCostData[] expeditionCraftSpeedupCosts = [];
    public CurrencyCashCost currencyCashCost = new();

    /// <summary>Further places in factory queues, in the order in which they are bought.</summary>
    public RecipesSlotData[] factorySlotCosts = [];

    public int factoryMaxSlots = 6;
    public int AvatarsLevelRequired = 5;

    /// <summary>Worn by players who never chose one.</summary>
    public AvatarData DefaultAvatar = null!;

    public int PercentSessionWithVideo = 10;
    public Duration GameIdleTime = Duration.Seconds(90);

    /// <summary>Promotions that may open by themselves in one session.</summary>
    public int ForceShowLimit = 5;

    public Duration ForceShowTimeout = Duration.Minutes(5);

    /// <summary>How often one offer may open by itself in a period.</summary>
    public int ForceShowLimitPerPeriod = 2;

    public Duration ForceShowTimeoutPerPeriod = Duration.Hours(12);
    public Duration RateUsPeriod = Duration.Hours(12);
    public Duration NoRateUsPeriod = Duration.Hours(12);
    public int NoRateUsMaxCount = 2;
    public int RateUsMinLevel = 5;
    public MigrationReward[] farmMigrationRewards = [];
    public StoreReward[] storeRewards = [];

    /// <summary>Longer requests show that the network is slow.</summary>
    public Duration WifiLoaderRequestTimeout = Duration.Seconds(10);

    public Duration WifiLoaderReconnectTimeout = Duration.Seconds(5);

    /// <summary>After so long in the background the game connects anew.</summary>
    public Duration MinimalSleepTimeoutForReconnect = Duration.Seconds(20);

    public ExpeditionEnergyData expeditionEnergyData = new();

    /// <summary>The video that the main screen offers now and then.</summary>
    public AdvertisementData? hudAdvertisement;
    public string farrowindAppPromoURL = "";

    [ObsoleteMark]
    public string farrowindPromoCode = "";

    public Global<GlobalConfigData> global = new();

    /// <summary>The part that operators may change while the game runs.</summary>
    public GlobalConfigData Data => global.GetData(itemId)!;

    public Guid BucketGuid => itemId.ToGuid();
    public IGlobal Global => global;
    public bool ShowInAdminMenu => true;

    SimpleStockExchange? _moneyExchange;

    public int maxLevel => levels.Length;

    /// <summary>Of the step to the highest level.</summary>
    public int maxLevelExperience => levels[^1].needExp;

    /// <returns>Whether there is such a level; levels below 1 read as the first.</returns>
    public bool GetLevelData(int level, out LevelData data)
    {
        bool exists = levels.Length > 0 && level <= levels.Length;
        data = exists ? levels[Math.Max(level - 1, 0)] : new LevelData { awards = [] };
        return exists;
    }

    /// <summary>What it takes to get from one level to another.</summary>
    public int GetNeedExp(int fromLevel, int toLevel)
    {
        int sum = 0;
        for (int level = fromLevel + 1; level <= toLevel; level++)
            sum += GetLevelData(level, out var data) ? data.needExp : 0;
        return sum;
    }

    /// <summary>What it takes to get to the next level; at the top, what the last one took.</summary>
    public int MaxExperienceAtLevel(int level) =>
        GetLevelData(level + 1, out var next) ? next.needExp : maxLevelExperience;

    public SpeedupCostData[] GetSpeedupCosts(SpeedupType type) => type switch
    {
        SpeedupType.Market => marketSpeedupCosts,
        SpeedupType.Hydroplane => hydroplaneSpeedupCosts,
        SpeedupType.Expedition => expeditionCraftSpeedupCosts,
        _ => speedupCosts,
    };

    /// <summary>The language by its ISO code, or the default one.</summary>
    public Locale? GetLocale(string? lang) =>
        locales.FirstOrDefault(locale => string.Equals(locale.isoCode, lang, StringComparison.OrdinalIgnoreCase)) ?? defaultLocale;

    public IStockExchangeInfo? Exchange(CurrencyType currency) => currency switch
    {
        CurrencyType.ExpeditionEnergy => expeditionEnergyData.exchange,
        CurrencyType.Money => _moneyExchange ??= new(currencyCashCost[CurrencyType.Money], int.MaxValue),
        _ => null,
    };

    /// <summary>What players get by playing on counts as given, so that buildings may ask for it.</summary>
    public override void PreValidate(Validation.Context context)
    {
        base.PreValidate(context);
        context.AddUsage(newPlayerResources, this, 1, required: false);
        for (int level = 1; level <= levels.Length; level++)
            context.AddUsage(levels[level - 1].awards, this, level, required: false);
        // Things for the barn can be had at all, but nothing here says from when.
        foreach (var level in storage)
            context.AddUsage(level.cost, this, int.MaxValue, required: false);
    }
}
