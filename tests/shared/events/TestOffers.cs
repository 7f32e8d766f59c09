namespace Corvane.Tests;

/// <summary>Offers of different kinds for tests. Most of them are available to every player at any time.</summary>
static class TestOffers
{
    /// <summary>A level that no player reaches, for offers that end at a certain level.</summary>
    const int NoLevel = 99;

    /// <summary>An offer of coins, which can run again after a pause. The game must ignore the spaces around the product's id.</summary>
    public static readonly CurrencyOfferPromoData Sale = Offer(1, "testSale", new CurrencyOfferPromoData
    {
        productId = " test.sale ",
        restartSettings = { settingsEnabled = true, restartTimeout = Duration.Days(1) },
        duration = Duration.Hours(1),
        currencyType = CurrencyType.Money,
        currencyAmount = 100,
    });

    /// <summary>An offer without an end time. Its purchase ends <see cref="Sale"/>.</summary>
    public static readonly BankOfferPromoData Basket = Offer(2, "testBasket", new BankOfferPromoData
    {
        productId = "test.basket",
        items = [new() { item = ItemStack.Cash(5) }, new() { item = ItemStack.Money(7) }],
        levelNoMore = NoLevel,
        abortPromos = [Sale],
    });

    /// <summary>An offer of the materials for the next enlargement of a small barn.</summary>
    public static readonly BankBarnOfferPromoData BarnBoards = Offer(3, "testBarnBoards", new BankBarnOfferPromoData
    {
        productId = "test.barn",
        duration = Duration.Days(1),
        barnMaterialsCount = 3,
        barnLevel = new(1, 2),
        levelNoMore = NoLevel,
    });

    /// <summary>An offer that runs only during <see cref="TestEvents.Race"/>.</summary>
    public static readonly EventBankOfferPromoData RaceFuel = Offer(4, "testRaceFuel", new EventBankOfferPromoData
    {
        productId = "test.fuel",
        restartSettings = { settingsEnabled = true },
        eventData = TestEvents.Race,
        timeAfterStart = Duration.Hours(1),
        duration = Duration.Days(9), // Longer than the event
        items = [new() { item = ItemStack.EventCostItem(TestEvents.Fuel, 5) }],
        levelNoMore = NoLevel,
    });

    /// <summary>An offer with other amounts of building materials every day.</summary>
    public static readonly DailyOfferMaterialsPromoData Materials = Offer(5, "testMaterials", new DailyOfferMaterialsPromoData
    {
        productId = "test.materials",
        duration = Duration.Days(1),
        allowedItems = [ContentFiles.Get<ItemData>("plank"), ContentFiles.Get<ItemData>("brick")],
        maxItemsTotalCount = 10,
        maxCountPerItem = 6,
    });

    /// <summary>An offer of three packages. It ends when the player has bought two different ones.</summary>
    public static readonly MultiPackageOfferPromoData Crates = Offer(6, "testCrates", new MultiPackageOfferPromoData
    {
        duration = Duration.Days(1),
        packages = [Crate(0), Crate(1), Crate(2)],
        packageNumBuyToComplete = 2,
        abortPromos = [Sale],
    });

    /// <summary>An offer for players who lack coins for what they could buy. The last package contains more than any player lacks.</summary>
    public static readonly MoneyDeficitPackagesPromoData MissingCoins = Offer(7, "testMissingCoins", new MoneyDeficitPackagesPromoData
    {
        duration = Duration.Days(1),
        moneyDeficitPercentage = 100,
        packages = [Coins(0, 1), Coins(1, 2), Coins(2, 1_000_000_000)],
    });

    /// <summary>An offer of a skin together with diamonds and a coin.</summary>
    public static readonly CashTreeOfferPromoData Look = Offer(8, "testLook", new CashTreeOfferPromoData
    {
        productId = "test.look",
        restartSettings = { settingsEnabled = true },
        duration = Duration.Days(1),
        skin = ContentFiles.Get<CitySlotSkinData>("orderboardSnow"),
        currencyType = CurrencyType.Cash,
        currencyAmount = 3,
        awards = [ItemStack.Money(1)],
    });

    /// <summary>An offer that ends on a fixed date, although its duration would be longer.</summary>
    public static readonly LimitedTimeOfferPromoData Holiday = Offer(9, "testHoliday", new LimitedTimeOfferPromoData
    {
        productId = "test.holiday",
        duration = Duration.Days(9),
        levelNoMore = NoLevel,
        global = { Value = new() { startTime = Timestamp.FromDateTime(new(2025, 12, 24)), endTime = Timestamp.FromDateTime(new(2025, 12, 27)) } },
    });

    /// <summary>An offer that one test disables for a moment. No other test may use it, because tests run at the same time.</summary>
    public static readonly BankOfferPromoData Withdrawn = Offer(10, "testWithdrawn", new BankOfferPromoData { productId = "test.withdrawn" });

    public static IEnumerable<GameItemBase> All =>
        [Sale, Basket, BarnBoards, RaceFuel, Materials, Crates, .. Crates.packages, MissingCoins, .. MissingCoins.packages, Look, Holiday, Withdrawn];

    /// <summary>Enables an offer, and gives it an id and a name.</summary>
    /// <param name="number">A number that no other offer of this class has.</param>
    static T Offer<T>(int number, string name, T offer) where T : PromoData
    {
        offer.itemId = (ItemId)(0x7E57_0200 + number);
        offer.name = name;
        offer.enabled.settingsEnabled = true;
        return offer;
    }

    static PromoPackageAwardData Crate(int index) => new()
    {
        itemId = (ItemId)(0x7E57_0210 + index),
        name = $"testCrate{index}",
        productId = $"test.crate.{index}",
        awards = [ItemStack.Cash(index + 1)],
    };

    static CurrencyPromoPackageData Coins(int index, int amount) => new()
    {
        itemId = (ItemId)(0x7E57_0220 + index),
        name = $"testCoins{index}",
        productId = $"test.coins.{index}",
        currencyType = CurrencyType.Money,
        currencyAmount = amount,
    };
}
