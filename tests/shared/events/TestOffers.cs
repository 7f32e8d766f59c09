namespace Corvane.Tests;

/// <summary>Offers of different kinds for tests. Most of them are available to every player at any time.</summary>
static class TestOffers
{
    public static readonly CurrencyOfferPromoData Sale = new()
    {
        itemId = (ItemId)0x7E57_0201,
        name = "testSale",
        productId = " test.sale ",
        enabled = { settingsEnabled = true },
        restartSettings = { settingsEnabled = true, restartTimeout = Duration.Days(1) },
        duration = Duration.Hours(1),
        currencyType = CurrencyType.Money,
        currencyAmount = 100,
    };

    /// <summary>An offer without an end time.</summary>
    public static readonly BankOfferPromoData Basket = new()
    {
        itemId = (ItemId)0x7E57_0202,
        name = "testBasket",
        productId = "test.basket",
        enabled = { settingsEnabled = true },
        items = [new() { item = ItemStack.Cash(5) }, new() { item = ItemStack.Money(7) }],
        levelNoMore = 99,
        abortPromos = [Sale],
    };

    public static readonly BankBarnOfferPromoData BarnBoards = new()
    {
        itemId = (ItemId)0x7E57_0203,
        name = "testBarnBoards",
        productId = "test.barn",
        enabled = { settingsEnabled = true },
        duration = Duration.Days(1),
        barnMaterialsCount = 3,
        barnLevel = new(1, 2),
        levelNoMore = 99,
    };

    public static readonly EventBankOfferPromoData RaceFuel = new()
    {
        itemId = (ItemId)0x7E57_0204,
        name = "testRaceFuel",
        productId = "test.fuel",
        enabled = { settingsEnabled = true },
        restartSettings = { settingsEnabled = true },
        eventData = TestEvents.Race,
        timeAfterStart = Duration.Hours(1),
        duration = Duration.Days(9),
        items = [new() { item = ItemStack.EventCostItem(TestEvents.Fuel, 5) }],
        levelNoMore = 99,
    };

    public static readonly DailyOfferMaterialsPromoData Materials = new()
    {
        itemId = (ItemId)0x7E57_0205,
        name = "testMaterials",
        productId = "test.materials",
        enabled = { settingsEnabled = true },
        duration = Duration.Days(1),
        allowedItems = [ContentFiles.Get<ItemData>("plank"), ContentFiles.Get<ItemData>("brick")],
        maxItemsTotalCount = 10,
        maxCountPerItem = 6,
    };

    public static readonly MultiPackageOfferPromoData Crates = new()
    {
        itemId = (ItemId)0x7E57_0206,
        name = "testCrates",
        enabled = { settingsEnabled = true },
        duration = Duration.Days(1),
        packages = [Crate(0), Crate(1), Crate(2)],
        packageNumBuyToComplete = 2,
        abortPromos = [Sale],
    };

    public static readonly MoneyDeficitPackagesPromoData MissingCoins = new()
    {
        itemId = (ItemId)0x7E57_0207,
        name = "testMissingCoins",
        enabled = { settingsEnabled = true },
        duration = Duration.Days(1),
        moneyDeficitPercentage = 100,
        packages = [Coins(0, 1), Coins(1, 2), Coins(2, 1_000_000_000)],
    };

    public static readonly CashTreeOfferPromoData Look = new()
    {
        itemId = (ItemId)0x7E57_0208,
        name = "testLook",
        productId = "test.look",
        enabled = { settingsEnabled = true },
        restartSettings = { settingsEnabled = true },
        duration = Duration.Days(1),
        skin = ContentFiles.Get<CitySlotSkinData>("orderboardSnow"),
        currencyType = CurrencyType.Cash,
        currencyAmount = 3,
        awards = [ItemStack.Money(1)],
    };

    public static readonly LimitedTimeOfferPromoData Holiday = new()
    {
        itemId = (ItemId)0x7E57_0209,
        name = "testHoliday",
        productId = "test.holiday",
        enabled = { settingsEnabled = true },
        duration = Duration.Days(9),
        levelNoMore = 99,
        global = { Value = new() { startTime = Timestamp.FromDateTime(new(2025, 12, 24)), endTime = Timestamp.FromDateTime(new(2025, 12, 27)) } },
    };

    /// <summary>An offer that one test disables for a moment. No other test may use it, because tests run at the same time.</summary>
    public static readonly BankOfferPromoData Withdrawn = new()
    {
        itemId = (ItemId)0x7E57_020A,
        name = "testWithdrawn",
        productId = "test.withdrawn",
        enabled = { settingsEnabled = true },
    };

    public static IEnumerable<GameItemBase> All =>
        [Sale, Basket, BarnBoards, RaceFuel, Materials, Crates, .. Crates.packages, MissingCoins, .. MissingCoins.packages, Look, Holiday, Withdrawn];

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
