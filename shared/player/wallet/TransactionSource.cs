namespace Corvane;

/// <summary>The reasons for changes of the wallet, sorted by feature.</summary>
/// <remarks>
/// Analytics contain the names, so these can't be changed. Profiles contain neither the names nor the numbers. A new member gets the highest number plus one,
/// and a place in <see cref="TransactionLocations"/>.
/// </remarks>
public enum TransactionSource
{
    // The player's account

    PlayerCreation = 6,
    LevelUp = 7,

    /// <summary>What players get or lose when the game repairs or converts their profile.</summary>
    Validation = 8,

    /// <summary>The gifts for installing the game from a certain app store, such as Huawei's.</summary>
    HuaweiInstallGift = 107,

    /// <summary>Changes by developers, and gifts to simulated players.</summary>
    Cheat = 0,

    /// <summary>Changes by administrators. The game itself doesn't use this source.</summary>
    Admin = 106,

    // Purchases for real money

    /// <summary>Diamonds from the bank.</summary>
    CashPurchase = 1,

    /// <summary>Coins from the bank.</summary>
    MoneyPurchase = 2,

    /// <summary>An offer of diamonds.</summary>
    CashOfferPurchase = 61,

    /// <summary>An offer of coins.</summary>
    MoneyOfferPurchase = 62,

    /// <summary>An offer of another currency.</summary>
    CurrencyOfferPurchase = 64,

    /// <summary>An offer of currencies and goods.</summary>
    BankOfferPurchase = 63,

    /// <summary>An offer of a building's skin.</summary>
    CitySlotSkinOfferPurchase = 65,

    /// <summary>An offer of a building's skin together with other items.</summary>
    CashTreeOfferPurchase = 66,

    /// <summary>One of several packages in an offer.</summary>
    MultiOfferPurchase = 67,

    // Goods and the barn

    /// <summary>Missing items or currencies, such as goods or energy, that the player buys for diamonds.</summary>
    ResourceBuyForCash = 3,

    /// <summary>Missing energy for the sorting yard that the player buys for tickets.</summary>
    ResourceBuyForTicket = 4,

    ChestOpen = 5,
    StorageUpgrade = 19,
    ItemSell = 20,

    /// <summary>The reward for a rewarded video, unless the video has a source of its own.</summary>
    AdsReceivingAward = 102,

    // Production

    RecipeStart = 11,
    RecipeComplete = 12,
    RecipeSpeedup = 13,

    /// <summary>Another animal for a pen.</summary>
    RecipeQueueUpgrade = 14,

    /// <summary>An upgrade of all factories of one kind.</summary>
    RecipeProductionUpgrade = 15,

    FactorySlotPurchase = 18,

    /// <summary>Products that move from a factory's shelf to the barn.</summary>
    ShelfToBarn = 21,

    TreeRestore = 16,
    GrassHarvest = 17,

    /// <summary>The ingredients for a mill.</summary>
    ManufactureLoad = 22,

    /// <summary>The products of a mill.</summary>
    ManufactureReward = 23,

    // The farm

    ShopItemBuy = 37,
    FarmBuildingBuild = 24,
    FarmBuildingSpeedup = 25,
    FarmExpansionUnlock = 26,
    FarmExpansionSpeedup = 27,
    FarmDecorMoveToInventory = 28,
    FarmDecorFromInventory = 29,
    DogDailyBonus = 81,
    BuildDoghouseReward = 82,

    // The town

    CityBuildingBuild = 30,
    CityBuildingSpeedup = 31,
    CityDecorBuild = 32,
    CityDecorSpeedup = 33,
    CityDistrictUnlock = 34,
    CitySlotSetSkin = 35,

    /// <summary>The rewards that some skins of buildings bring from time to time.</summary>
    SkinBonus = 36,

    // Trade

    OrderboardComplete = 38,
    OrderboardSpeedup = 39,
    CargoPortLoad = 40,
    CargoPortReward = 41,
    CargoPortSpeedup = 42,
    CargoPortBuyShip = 43,
    HydroplaneSend = 71,
    HydroplaneReward = 72,
    HydroplaneSpeedup = 73,
    HydroplaneBuyPlane = 74,
    HydroplaneBuyIsland = 75,
    HydroplaneSpeedUpIsland = 76,
    MarketBuy = 68,
    MarketSpeedup = 69,
    MarketNewSlotPurchase = 70,
    BureauOrderSpeedup = 77,
    BureauOrderComplete = 78,
    BureauOrderReward = 79,

    /// <summary>What the player gets instead of a decoration that a chest of the bureau has already brought.</summary>
    BureauDuplicate = 80,

    // The story

    QuestComplete = 9,

    /// <summary>The goods that a task of a quest takes.</summary>
    QuestStepComplete = 10,

    StoryChapterComplete = 54,

    /// <summary>Items that the player needs for a tutorial.</summary>
    TutorialAddResource = 44,

    TutorialComplete = 45,
    TutorialCompleteTip = 46,
    TaleStart = 55,
    TaleComplete = 56,
    TaleProgress = 57,

    /// <summary>The price of an action in a tale, and its extra reward.</summary>
    TaleActionComplete = 58,

    TaleActionReward = 59,

    /// <summary>The price for answering an action's question with yes, and the additional <see cref="TaleData.rewardItem"/> units for it.</summary>
    TaleActionChoice = 60,

    // The sorting yard. "Blast" is its puzzle.

    BlastStart = 47,
    BlastReward = 48,

    /// <summary>What bonus tiles on the board bring.</summary>
    BlastBonusReward = 49,

    /// <summary>The rewards for winning a certain number of rounds on one day.</summary>
    BlastDailyReward = 50,

    /// <summary>The reward that the player gets when the daily rewards are unlocked.</summary>
    BlastDailyUnlockReward = 51,

    BlastBuyExtraMoves = 52,

    /// <summary>Moves for a rewarded video.</summary>
    BlastBuyExtraMovesAds = 103,

    /// <summary>An item that the player uses on the board. Only events with the puzzle allow that.</summary>
    BlastApplyExpendable = 53,

    // Timed events with games. "Life" is the currency that their games cost, whatever its name is in the event.

    /// <summary>Removes what is left of an event's currencies.</summary>
    MiniGameClearLife = 83,

    /// <summary>The lives with which an event starts.</summary>
    MiniGameGetStartLife = 84,

    /// <summary>The price of a game.</summary>
    MiniGameSpendLife = 90,

    /// <summary>The life that the player gets back after a victory.</summary>
    MiniGameAwardLife = 91,

    /// <summary>Free lives that the player collects from time to time.</summary>
    MiniGameLifeAccumulate = 94,

    /// <summary>Lives that the player buys for real money.</summary>
    MiniGameCurrencyPurchase = 95,

    /// <summary>Continues a lost game for diamonds.</summary>
    MiniGameBuySkipFail = 85,

    /// <summary>Continues a lost game for free.</summary>
    MiniGameFreeSkipFail = 86,

    /// <summary>Continues a lost game for a rewarded video.</summary>
    MiniGameSkipFailAds = 87,

    /// <summary>Not used at present. Events with the puzzle use <see cref="MiniGameBuySkipFail"/>.</summary>
    BlastMiniGameBuyExtraMoves = 101,

    /// <summary>The awards for an event's stages.</summary>
    MiniGameProgressReward = 88,

    /// <summary>The award for the player's final rank on the leaderboard.</summary>
    MiniGameRatingReward = 89,

    /// <summary>An offer for real money that belongs to an event.</summary>
    MiniGameOfferBuy = 92,

    /// <summary>Purchases in an event's shop.</summary>
    MiniGameMarket = 93,

    /// <summary>Removes items of an expedition's event when it ends.</summary>
    MiniGameClearItems = 96,

    /// <summary>The costs and rewards of digging, including the main rewards.</summary>
    GoldDiggerReward = 108,

    /// <summary>Exchanges the remaining currencies of the digging event for rewards.</summary>
    GoldDiggerConverting = 109,

    /// <summary>The awards for one day of the town week.</summary>
    CoreEventProgressRewardDaily = 104,

    /// <summary>The awards for the whole town week.</summary>
    CoreEventProgressRewardWeekly = 105,

    // The season

    /// <summary>The points that a completed stage takes. At the season's end, also the remaining points and the golden pass.</summary>
    SeasonPassStageFinish = 97,

    SeasonPassProgressReward = 98,

    /// <summary>The rewards for the season's quests.</summary>
    SeasonPassOrderReward = 99,

    /// <summary>The golden pass and other offers for real money that belong to the season.</summary>
    SeasonPassGoldenTicketBuy = 100,

    // Expeditions

    ExpeditionQuestReward = 110,
    ExpeditionBuildReward = 111,

    /// <summary>Free energy that the player collects from time to time.</summary>
    ExpeditionEnergyCollectBonus = 112,

    ExpeditionClearObstacle = 113,

    /// <summary>The goods for building or crafting something.</summary>
    ExpeditionSpendResource = 114,

    ExpeditionCraftSpeedUp = 115,
    ExpeditionCraftComplete = 116,
}
