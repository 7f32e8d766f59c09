namespace Corvane.Gallery;

/// <summary>The game's content with samples: a race that is always active, a dig that each player gets once for three days, and an offer.</summary>
/// <remarks>Call <see cref="Use"/> before the game starts. To start it again without the samples, call <see cref="Leave"/> after it has ended.</remarks>
public sealed class SampleContent : CorvaneSharedLogic
{
    /// <summary>The ids of the samples. The game's own records use other ids.</summary>
    internal const ItemId RaceId = (ItemId)0x5A3F_0001, DigId = (ItemId)0x5A3F_0002, BarnOfferId = (ItemId)0x5A3F_0003;

    const ScheduleRecordId RaceScheduleId = (ScheduleRecordId)900;

    SampleContent(SharedLogicVersion version, IServiceLocator services) : base(version, services)
    {
    }

    /// <summary>Makes the next start of the game load this content. Until then, the game has no content.</summary>
    public static async Task Use()
    {
        await Leave();
        var services = new ServiceLocatorStub(LocalServerControllerBinding.ProfilesFolderPath, LocalServerControllerBinding.EventsFolderPath);
        var context = new SampleContent(AppVersion.App.GetEmbedSLVersion(), services);
        services.SetGameContext(context);
        // The game creates no context of its own if it finds this one.
        await context.Configure();
    }

    /// <summary>Makes the next start of the game load the game's own content, without the sample events.</summary>
    public static async Task Leave()
    {
        if (Instance is { } context)
            await Unload(context);
        Instance = null;
    }

    /// <summary>Removes all records that the game has loaded. This also clears the static state of their classes.</summary>
    static Task Unload(SharedLogicCore context) => context.LoadConfigs([], "", initGlobalData: false);

    /// <summary>Loads the game's records together with the samples. Called without records, it only removes the loaded ones.</summary>
    public override Task LoadConfigs(IEnumerable<GameItemBase?> configs, string configHash, bool initGlobalData)
    {
        List<GameItemBase?> items = [.. configs];
        if (items.Count > 0)
        {
            items.Add(SampleRaceData.Like(items.OfType<PlaneEventData>().First()));
            items.Add(Dig(items.OfType<GoldDiggerEventData>().First()));
            items.Add(BarnOffer());
            ScheduleRace(items.OfType<ScheduleData>().Single().global.Value.records);
        }
        return base.LoadConfigs(items, configHash, initGlobalData);
    }

    /// <summary>Completes a sample event: it is available to all players, and gets the texts, the icon and the general settings of another event.</summary>
    /// <param name="model">The event whose texts, icon and settings are copied.</param>
    /// <param name="sample">The sample event, with its own settings.</param>
    internal static T CompleteSample<T>(ItemId id, EventData model, T sample) where T : EventData
    {
        sample.itemId = id;
        sample.name = typeof(T).Name;
        sample.caption = model.caption;
        sample.description = model.description;
        sample.icon = model.icon;
        sample.otherSettings = model.otherSettings;
        sample.enabled.settingsEnabled = true;
        sample.level = 1;
        return sample;
    }

    /// <summary>Creates a sample of the digging event, which starts individually for each player.</summary>
    static GoldDiggerEventData Dig(GoldDiggerEventData model) => CompleteSample(DigId, model, new GoldDiggerEventData
    {
        embedEvent = true,
        duration = Duration.Days(3),
        field = model.field,
        eventCurrencyCost = model.eventCurrencyCost,
        eventCostShop = model.eventCostShop,
        mainReward = model.mainReward,
        eventShop = model.eventShop,
        tutorialCharacter = model.tutorialCharacter,
    });

    /// <summary>Creates an offer of the materials for the next enlargement of the barn.</summary>
    static BankBarnOfferPromoData BarnOffer() => new()
    {
        itemId = BarnOfferId,
        name = "barnOffer",
        productId = "sample.barn",
        costInUSD = 1,
        enabled = { settingsEnabled = true },
        bankType = BankType.Cash,
        barnMaterialsCount = 3,
        barnLevel = new(1, 99),
        levelNoMore = 99,
    };

    /// <summary>Lets the race start again every three days, as soon as the last one has ended.</summary>
    static void ScheduleRace(List<ScheduleRecordData> records)
    {
        if (records.Exists(record => record.eventId == RaceId))
            return;
        records.Add(new()
        {
            id = RaceScheduleId,
            eventId = RaceId,
            startTime = Timestamp.FromDateTime(new(2025, 1, 1)),
            duration = Duration.Days(3),
            repeatPeriod = Duration.Days(3),
            repeatCount = 2000,
        });
    }
}
