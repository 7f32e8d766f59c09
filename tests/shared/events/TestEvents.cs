namespace Corvane.Tests;

/// <summary>Small events for tests. All of them are enabled. <see cref="TestOffers"/> contains offers.</summary>
static class TestEvents
{
    /// <summary>The item that each game in the <see cref="Race"/> costs.</summary>
    public static readonly EventCostItem Fuel = new() { itemId = Id(0), name = "testFuel" };

    public static readonly ItemStack Planks = ItemStack.Item(ContentFiles.Get<ItemData>("plank"), 2);

    /// <summary>A race with a leaderboard, which runs every week for three days, from Thursday on.</summary>
    public static readonly TestRaceData Race = Event(1, "testRace", new TestRaceData
    {
        eventCurrencyCost = ItemStack.EventCostItem(Fuel, 1),
        exchange = { limit = 3, fillLimitOnStart = true, accumulationDuration = Duration.Hours(1) },
        awardData =
        {
            awardBlocks = [new() { awards = [Planks] }, new() { awards = [ItemStack.Cash(1)] }],
            personalAwards = [new() { scorePeriod = 50 }, new() { scorePeriod = 100, blockIndex = 1 }],
            leaderboardAwards = [new() { MinRank = 0, Awards = [ItemStack.Cash(10)] }, new() { MinRank = 1, Awards = [ItemStack.Cash(5)] }],
        },
    });

    /// <summary>A town week without a schedule: it starts individually for each player.</summary>
    /// <remarks>Within a day, each action brings a different number of points, so that tests notice if the game counts the wrong action.</remarks>
    public static readonly CoreEventPromoData Week = Event(2, "testWeek", new CoreEventPromoData
    {
        embedEvent = true,
        duration = Duration.Days(7),
        awards = { globalAwards = [Step(2, ItemStack.Cash(1)), Step(4, ItemStack.Cash(2))] },
        dayData =
        [
            // The first recipe of the fields is wheat.
            Day(0, new CoreEventFieldDayData { dayData = { koef = 2.5f, cultures = [new() { cultureRecipeId = (FileId)1, receivePoints = 10 }] } }),
            Day(1, new CoreEventFactoryDayData { koef = 1.1f }),
            Day(2, new CoreEventRecycleDayData
            {
                startBlastPoints = 5,
                winBlastPoints = 7,
                koef = .4f,
                targetRecipes = ContentFiles.Get<FactoryRecipesData>("bakery"),
            }),
            Day(3, new CoreEventAnimalsDayData
            {
                dayData =
                {
                    animalResources = [new() { resourceId = ContentFiles.Get<ItemData>("milk").itemId, points = 4 }],
                    feedResources = [new() { feedId = ContentFiles.Get<ItemData>("feed").itemId, feedPoints = 2, producePoints = 3 }],
                    grassPoints = 6,
                    buyAnimalPoints = 8,
                },
            }),
            Day(4, new CoreEventShipDayData { sendShipPoints = 1, fillContainerPoints = 2, receiveItemsPoints = 3 }),
            Day(5, new CoreEventBuilderDayData
            {
                startBuildingPoints = 1,
                endBuildingPoints = 2,
                storageUpgradePoints = 3,
                buySlotPoints = 4,
                extendPoints = 5,
                factoryUpgradePoints = 6,
            }),
            Day(6, new CoreEventDeliveryDayData { deliveryPoints = 9 }),
        ],
    });

    /// <summary>An event with a shop. It sells planks, and either a crate or a lantern post: the one of which the player owns fewer.</summary>
    public static readonly TestFairData Fair = Event(3, "testFair", new TestFairData
    {
        embedEvent = true,
        duration = Duration.Days(3),
        shop =
        {
            items = [new() { item = Planks, cost = [ItemStack.Money(10)], buyLimit = 2 }],
            calculatedItems =
            [
                new()
                {
                    items =
                    [
                        new() { item = ItemStack.Chest(ContentFiles.Get<DropTable>("plankCrate"), 1), cost = [ItemStack.Money(10)], buyLimit = 1 },
                        new() { item = ItemStack.FarmDecor(ContentFiles.Get<DecorData>("lanternPost"), 1), cost = [ItemStack.Money(10)], buyLimit = 1 },
                    ],
                },
            ],
        },
    });

    /// <summary>A copy of the game's first dig. It can start at any time.</summary>
    public static readonly GoldDiggerEventData Dig = CopyDig(ContentFiles.Get<GoldDiggerEventData>("meadowDig"));

    /// <summary>A product whose complexity designers can't change.</summary>
    public static readonly ItemData Cake = new() { itemId = Id(5), name = "testCake", complexity = 2 };

    public static IEnumerable<GameItemBase> All => [Fuel, Race, Week, Fair, Dig, Cake, .. Week.dayData, .. TestOffers.All];

    /// <summary>Adds the runs of <see cref="Race"/> to the game's schedule.</summary>
    public static void AddTo(ScheduleData schedule)
    {
        if (!schedule.global.Value.records.Exists(record => record.eventId == Race.itemId))
            schedule.global.Value.records.Add(new()
            {
                id = (ScheduleRecordId)1000,
                eventId = Race.itemId,
                startTime = Timestamp.FromDateTime(new(2025, 1, 2)),
                duration = Duration.Days(3),
                repeatPeriod = Duration.Days(7),
                repeatCount = 600, // More than eleven years
            });
    }

    static GoldDiggerEventData CopyDig(GoldDiggerEventData dig) => Event(4, "testDig", new GoldDiggerEventData
    {
        embedEvent = true,
        duration = Duration.Days(5),
        field = dig.field,
        eventCurrencyCost = dig.eventCurrencyCost,
        eventCostShop = dig.eventCostShop,
        mainReward = dig.mainReward,
        eventShop = dig.eventShop,
    });

    /// <summary>Returns the id of a record. The game has no records in this range.</summary>
    /// <param name="number">A number below 256 that no other record of this class has. The days of the <see cref="Week"/> have those from 16 on.</param>
    static ItemId Id(int number) => (ItemId)(0x7E57_0100 + number);

    /// <summary>Enables an event, and gives it an id and a name.</summary>
    static T Event<T>(int number, string name, T data) where T : PromoData
    {
        data.itemId = Id(number);
        data.name = name;
        data.enabled.settingsEnabled = true;
        return data;
    }

    /// <summary>Gives a day of the <see cref="Week"/> its id, its name and the awards, which are the same on all days.</summary>
    static CoreEventDayData Day(int index, CoreEventDayData day)
    {
        day.itemId = Id(16 + index);
        day.name = $"testDay{index}";
        day.awardData.awards = [Step(10, ItemStack.Money(1)), Step(25, Planks), Step(50, ItemStack.Money(4))];
        return day;
    }

    /// <summary>Creates an award for a number of points. From level 10 on, it needs twice as many.</summary>
    static CoreEventPromoData.CoreEventAwardsData Step(int points, ItemStack award) =>
        new() { needPoints = [new(1, points), new(10, points * 2)], awards = [award] };
}

/// <summary>The configuration of an event with a leaderboard but without a real game: tests only report the results.</summary>
public sealed class TestRaceData : TLEEventData
{
    public override Type ProgressType => typeof(TestRaceProgress);
}

/// <summary>The player's progress in a <see cref="TestRaceData"/>. Without real games, there is nothing that the player could continue after losing.</summary>
public sealed class TestRaceProgress : TLEEventPromoProgress
{
    public override int GetAdsRedeemIndex() => 0;

    public override int GetRedeemIndex() => 0;

    public override void ResetRedeemIndex()
    {
    }

    public override void SkipFail(int passedPercentage, int count)
    {
    }

    public override void AdvertisementSkipFail(AnalyticsEvent.DetailsContainer details)
    {
    }
}

/// <summary>The configuration of an event that consists only of a shop.</summary>
public sealed class TestFairData : ScheduledEventData, IEventWithShopData
{
    public EventShopData shop = new();

    public override Type ProgressType => typeof(TestFairProgress);
    public EventShopData ShopData => shop;
}

public sealed class TestFairProgress : ScheduledEventPromoProgress<TestFairData>, IEventWithShopProgress
{
    public EventShopProgress<TestFairData> shop { get; internal set; } = new();

    public IEventShopProgress EventShop => shop;
    public TransactionInfo ShopTransactionInfo => TransactionSource.MiniGameMarket;

    public override void OnCreate()
    {
        base.OnCreate();
        shop = EventShopProgress<TestFairData>.Create(Data, itemsHistory: null);
    }

    internal override void Repair()
    {
        base.Repair();
        shop ??= EventShopProgress<TestFairData>.Create(Data, itemsHistory: null);
        shop.Repair();
    }
}
