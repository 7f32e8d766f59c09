namespace Corvane.Gallery;

/// <summary>The game's content, and beside it events that are always on.</summary>
public sealed class SampleContent : CorvaneSharedLogic
{
    SampleContent(SharedLogicVersion version, IServiceLocator services) : base(version, services)
    {
    }

    /// <summary>From the next start of the game on. Until then nothing of it is loaded.</summary>
    public static async Task Use()
    {
        await Leave();
        var services = new ServiceLocatorStub(LocalServerControllerBinding.ProfilesFolderPath, LocalServerControllerBinding.EventsFolderPath);
        var context = new SampleContent(AppVersion.App.GetEmbedSLVersion(), services);
        services.SetGameContext(context);
        await context.Configure();
    }

    /// <summary>The next start has the game's own content again.</summary>
    public static async Task Leave()
    {
        if (Instance is { } context)
            await context.LoadConfigs([], "", initGlobalData: false);
        Instance = null;
    }

    /// <summary>Whatever is for sale only at times, or only for some players, is for sale now.</summary>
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

    /// <summary>An event for everybody, with the words and pictures of another one.</summary>
    /// <param name="number">Each has its own.</param>
    /// <param name="model">Whose looks it takes.</param>
    /// <param name="sample">What is special about it.</param>
    internal static T Dress<T>(int number, EventData model, T sample) where T : EventData
    {
        (sample.itemId, sample.name) = ((ItemId)(0x5A3F_0000 + number), typeof(T).Name);
        (sample.caption, sample.description, sample.icon, sample.otherSettings) = (model.caption, model.description, model.icon, model.otherSettings);
        (sample.enabled.settingsEnabled, sample.level) = (true, 1);
        return sample;
    }

    /// <summary>It begins for each player when they first come.</summary>
    static GoldDiggerEventData Dig(GoldDiggerEventData model) => Dress(2, model, new GoldDiggerEventData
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

    /// <summary>What the next larger barn needs.</summary>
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
