namespace Corvane.Gallery;

/// <summary>The game's content with samples: a race that is always active, a dig that each player gets once for three days, and an offer.</summary>
public sealed class SampleContent : CorvaneSharedLogic
{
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
        await context.Configure();
    }

    /// <summary>Makes the next start of the game load the game's own content, without the sample events.</summary>
    public static async Task Leave()
    {
        if (Instance is { } context)
            await context.LoadConfigs([], "", initGlobalData: false);
        Instance = null;
    }

    /// <summary>Makes some kinds of offers available that usually appear only at certain times, or only for some players.</summary>
    public static void OfferAll()
    {
        foreach (var promo in GameData.All<PromoData>())
            switch (promo)
            {
                case DailyOfferMaterialsPromoData load:
                    (load.level, load.payingRequirement) = (1, PayingRequirement.None);
                    break;
                case CurrencyOfferPromoData sale:
                    (sale.purchasePromoRequirements, sale.noBuyTime) = (new(), Duration.Zero);
                    break;
                case MultiPackageOfferPromoData packages:
                    (packages.purchasePromoRequirements, packages.eventData) = (new(), null);
                    break;
                case CashTreeOfferPromoData look:
                    look.purchasePromoRequirements = new();
                    break;
                case FarrowindMigrationPromoData:
                    promo.enabled.settingsEnabled = true;
                    break;
            }
    }

    /// <summary>Completes a sample event: it is available to all players, and gets the texts, the icon and the general settings of another event.</summary>
    /// <param name="number">A unique number, from which the event's id is made.</param>
    /// <param name="model">The event whose texts, icon and settings are copied.</param>
    /// <param name="sample">The sample event, with its own settings.</param>
    internal static T CompleteSample<T>(int number, EventData model, T sample) where T : EventData
    {
        (sample.itemId, sample.name) = ((ItemId)(0x5A3F_0000 + number), typeof(T).Name);
        (sample.caption, sample.description, sample.icon, sample.otherSettings) = (model.caption, model.description, model.icon, model.otherSettings);
        (sample.enabled.settingsEnabled, sample.level) = (true, 1);
        return sample;
    }

    /// <summary>Creates a sample of the digging event, which starts individually for each player.</summary>
    static GoldDiggerEventData Dig(GoldDiggerEventData model) => CompleteSample(2, model, new GoldDiggerEventData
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
        itemId = (ItemId)0x5A3F_0003,
        name = "barnOffer",
        productId = "sample.barn",
        costInUSD = 1,
        enabled = { settingsEnabled = true },
        bankType = BankType.Cash,
        barnMaterialsCount = 3,
        barnLevel = new(1, 99),
        levelNoMore = 99,
    };

    public override Task LoadConfigs(IEnumerable<GameItemBase?> configs, string configHash, bool initGlobalData)
    {
        List<GameItemBase?> items = [.. configs];
        if (items.Count == 0)
            return base.LoadConfigs(items, configHash, initGlobalData);
        var race = SampleRaceData.Like(items.OfType<PlaneEventData>().First());
        items.Add(race);
        items.Add(Dig(items.OfType<GoldDiggerEventData>().First()));
        items.Add(BarnOffer());
        var records = items.OfType<ScheduleData>().Single().global.Value.records;
        if (!records.Exists(record => record.eventId == race.itemId))
            records.Add(new()
            {
                id = (ScheduleRecordId)900,
                eventId = race.itemId,
                startTime = Timestamp.FromDateTime(new(2025, 1, 1)),
                duration = Duration.Days(3),
                repeatPeriod = Duration.Days(3),
                repeatCount = 2000,
            });
        return base.LoadConfigs(items, configHash, initGlobalData);
    }
}
