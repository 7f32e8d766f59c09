namespace Corvane;

/// <summary>General settings of the game, and the records that code refers to directly.</summary>
/// <remarks>
/// Content files set the fields by their names. The values here are the defaults. Fields with <c>null!</c> have none and must be set there.
/// Other parts of this class contain the levels of players and barns, the prices in diamonds, and the settings for screens that open automatically.
/// </remarks>
public partial class GlobalConfigs : GameItemSingleton<GlobalConfigs>, IGlobalData<GlobalConfigData>
{
    // Records that code refers to directly.

    public HomeSceneData homeScene = null!;
    public CommonItems items = new();
    public CommonSlots slots = new();
    public CommonEntities entities = new();
    public CommonCharacters characters = new();
    public CommonMovables movables = new();
    public CommonTales tales = new();

    // New players, avatars and gifts.

    /// <summary>The index of the farm expansion over which the camera starts.</summary>
    public int cameraStartExpansionId;

    public ItemStack[] newPlayerResources = [];

    /// <summary>The avatars that every player can use from the start.</summary>
    public ItemStack[] defaultAvatars = [];

    /// <summary>The avatar of players who haven't chosen one.</summary>
    public AvatarData DefaultAvatar = null!;

    /// <summary>The player level from which players can choose an avatar.</summary>
    public int AvatarsLevelRequired = 5;

    /// <summary>The rewards for players whose farm was rearranged by an update.</summary>
    public MigrationReward[] farmMigrationRewards = [];

    /// <summary>The gifts for players who have reached a certain level in the version from an app store.</summary>
    public StoreReward[] storeRewards = [];

    // Languages.

    /// <summary>The codes of the languages for which each <see cref="LkeyStringCollection"/> has a text.</summary>
    public static readonly List<string> LocaleISOCodes = ["Eng", "Rus"];

    public Locale? defaultLocale;
    public Locale[] locales = [];

    /// <summary>The word that players type, in every language, to confirm which of two towns they keep.</summary>
    public string socialConfirm = "confirm";

    // Web pages. Empty addresses are hidden.

    public string policyURL = "";
    public string rulesURL = "";
    public string fbURL = "";
    public string instaURL = "";

    /// <summary>The web page of Farrowind, another game that this one advertises.</summary>
    public string farrowindAppPromoURL = "";

    /// <summary>The code that brings players a gift in Farrowind.</summary>
    [ObsoleteMark]
    public string farrowindPromoCode = "";

    // Connection and idle time.

    /// <summary>The duration after which an unanswered request makes the client show the icon for a slow network.</summary>
    public Duration WifiLoaderRequestTimeout = Duration.Seconds(10);

    /// <summary>The duration of an attempt to reconnect after which the client shows the icon for a slow network.</summary>
    public Duration WifiLoaderReconnectTimeout = Duration.Seconds(5);

    /// <summary>The game reconnects if it was in the background for longer than this.</summary>
    public Duration MinimalSleepTimeoutForReconnect = Duration.Seconds(20);

    /// <summary>The time without a click after which the player counts as idle.</summary>
    public Duration GameIdleTime = Duration.Seconds(90);

    // Settings without any effect on computers.

    /// <summary>The text with which phones ask for permission to personalize ads.</summary>
    public static readonly Lkey AttXcodePermissions =
        "Your data will be used to provide you a better and personalized ad experience.";

    /// <summary>The language codes that the support chat uses for the game's languages.</summary>
    public LocaleMap? helpshiftLocales;

    /// <summary>The share of sessions with videos, in percent.</summary>
    public int PercentSessionWithVideo = 10;

    /// <summary>How strongly the direction of sounds changes on headphones that follow the head's movements.</summary>
    public float spatialRate = 2;

    // Settings that operators can change while the server runs: the devices on which rewarded videos are offered.

    public Global<GlobalConfigData> global = new();

    public GlobalConfigData Data => global.GetData(itemId)!;
    public IGlobal Global => global;
    public Guid BucketGuid => itemId.ToGuid();
    public bool ShowInAdminMenu => true;

    /// <summary>Returns the language with the given ISO code, or the default language if the game doesn't have that language.</summary>
    public Locale? GetLocale(string? lang) =>
        locales.FirstOrDefault(locale => string.Equals(locale.isoCode, lang, StringComparison.OrdinalIgnoreCase)) ?? defaultLocale;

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
