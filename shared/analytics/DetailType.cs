namespace Corvane;

/// <summary>The types of analytics events, sorted by feature. <see cref="DetailTypes"/> says where in the game they occur.</summary>
/// <remarks>The analytics service depends on the names and values, so they can't be changed. A new member gets the highest value plus one.</remarks>
public enum DetailType
{
    // The program and its connection

    /// <summary>Sent after each step of the game's start.</summary>
    Loading = 54,

    Error = 55,

    /// <summary>Sent when the connection is lost, or when the server responds too late.</summary>
    UnstableConnection = 56,

    /// <summary>Sent when the connection has been restored, with the number of times that it was lost.</summary>
    Reconnect = 57,

    /// <summary>Reports frame rates, memory and network times.</summary>
    TrackPerformance = 58,

    // The player's account and settings

    /// <summary>Sent at each login, with the player's possessions. <see cref="SessionStart"/> follows with data about the device.</summary>
    Visit = 0,

    SessionStart = 59,
    LinkProfile = 60,
    UnlinkProfile = 61,

    /// <summary>Sent for each step that the player takes in the dialog for deleting the account.</summary>
    DeleteProfile = 105,

    /// <summary>Sent when the player can't log in with an account of another service.</summary>
    AccountAuthError = 63,

    LanguageChange = 62,
    ChangeAvatar = 83,

    /// <summary>Sent when a new player is told which data the game stores.</summary>
    GdprOpen = 6,

    /// <summary>Sent when the player has agreed that the game stores this data.</summary>
    GdprClose = 7,

    /// <summary>Sent when the player has received the gift for installing the game from Huawei's store.</summary>
    HuaweiGiftWindow = 93,

    /// <summary>Sent when the player gets a reward because a new version has rearranged the farm.</summary>
    OpenConvertProfileWindow = 50,

    ShowRateUs = 52,
    CloseRateUs = 53,

    // Purchases for real money

    /// <summary>Sent when the player has received a purchase.</summary>
    PaymentAccepted = 1,

    /// <summary>Sent by the billing service when the profile has been saved with the purchase.</summary>
    PaymentCompleted = 2,

    PaymentFailed = 3,
    OpenBankWindow = 26,
    ViewPackage = 29,

    // Rewarded videos

    /// <summary>Sent when the player sees an offer to watch a video.</summary>
    AdsPlacementShown = 92,

    /// <summary>Sent for each attempt to watch a video, with its result.</summary>
    AdsViewWindow = 90,

    AdsGetRevenue = 91,

    // Offers

    StartPromo = 36,
    ShowOffer = 30,

    /// <summary>Sent when the bank contains an offer that the player hasn't seen yet.</summary>
    NewSpecialPackage = 35,

    /// <summary>Sent when the player has seen an advertisement for another game. The analytics service has defined this name.</summary>
    ExpeditionPromoWindowQX = 106,

    // General progress, tutorials and tales

    Levelup = 8,

    /// <summary>Sent after each level-up, with the prices of everything that the player could buy next.</summary>
    PlayerDeficits = 51,

    /// <summary>Sent when the game offers items that the player lacks.</summary>
    OpenResourceBuyWindow = 27,

    /// <summary>Sent when the game offers a currency of which the player has too little.</summary>
    OpenCurrencyBuyWindow = 28,

    Tutorial = 4,

    /// <summary>Sent for tutorials about a single thing, such as a new skin.</summary>
    ContextTutorial = 5,

    TaleStartCutscene = 14,
    TaleContinueCutscene = 15,
    TaleQuestComplete = 16,
    TaleChapterComplete = 17,
    TaleTooltipOpen = 18,
    TaleTimedOrderNew = 19,
    TaleTimedOrderComplete = 20,

    // Town and farm

    CitySetSkin = 44,
    SkinPreview = 84,
    TreeChop = 11,
    FarmExpansionEnd = 37,

    /// <summary>Sent when the player places a building or decoration on the farm.</summary>
    FarmBuildingLocation = 39,

    /// <summary>Sent when the player moves a decoration from the farm to the storage.</summary>
    FarmBuildingReturn = 38,

    BuildFarmRoad = 82,
    BarnFullWindow = 72,

    /// <summary>Sent for each step of the story about the farm's dog.</summary>
    DogProgress = 64,

    // Trade: orders, ships (cargo), planes (hydro), the architecture bureau and the market

    NewOrder = 21,
    ViewOrder = 22,
    MakeOrder = 9,
    DeleteOrder = 23,

    NewCargoOrder = 24,
    ViewCargoOrder = 25,
    CargoMakeOrder = 10,

    /// <summary>Sent when the player can buy a new island for the planes.</summary>
    NewHydroIsland = 43,

    ViewHydroMain = 40,
    ViewHydroIsland = 41,
    HydroMakeOrder = 42,

    OpenBureauOrderWindow = 45,
    BureauNewOrder = 46,
    BureauMakeOrder = 47,
    OpenBureauWindow = 49,
    BureauBuyChest = 48,

    OpenMarketWindow = 31,
    ViewMarketItem = 32,
    ShowMarketOffer = 33,
    BuyMarketOffer = 34,

    // The season pass

    SeasonPassWelcomeWindow = 74,
    SeasonPassStart = 65,
    SeasonPassFinal = 66,
    SeasonPassOrderNew = 67,
    SeasonPassOrderComplete = 68,
    SeasonPassGetPerk = 73,

    /// <summary>Sent when the player has answered an offer of diamonds in place of a reward that can't be used yet.</summary>
    SeasonPassCompensation = 69,

    /// <summary>Sent when the player sees the offer for the golden pass.</summary>
    SeasonPassTicketWindowView = 70,

    SeasonPassBuyTicket = 71,

    /// <summary>Sent when the player looks for an item that is a reward of the season pass, and is taken there.</summary>
    SeasonPassWindowRedirect = 75,

    // The town week (core event) and expeditions

    CoreEventDayStart = 94,
    CoreEventDayFinish = 95,
    CoreEventGetPoint = 96,

    ExpeditionMapLoading = 104,
    ExpeditionQuestStart = 97,
    ExpeditionQuestComplete = 98,
    ExpeditionNodeStart = 99,
    ExpeditionNodeComplete = 100,
    ExpeditionStagePointReward = 101,
    ExpeditionCraftStart = 102,
    ExpeditionCraftComplete = 103,

    // Minigames

    /// <summary>Sent at the start of each timed event, even if it has no minigame.</summary>
    MiniGameStart = 76,

    /// <summary>Sent at the end of each timed event.</summary>
    MiniGameFinish = 77,

    // The sorting puzzle in the sorting yard
    BlastPlayStart = 12,
    BlastPlayFinish = 13,

    // The sorting puzzle in timed events
    BlastMiniGamePlayStart = 85,
    BlastMiniGamePlayFinish = 86,

    /// <summary>Sent when the player buys lives for the sorting puzzle, or shovels for the digging event.</summary>
    BlastMiniGameBuyLifeTicket = 87,

    /// <summary>Sent when the player has decided whether to buy more moves or to give up.</summary>
    BlastMiniGameWindowExtraLife = 88,

    // The river race
    PlaneMiniGamePlayStart = 78,
    PlaneMiniGamePlayFinish = 79,
    PlaneMiniGameBuyLifeTicket = 80,

    /// <summary>Sent when the player gives up after a crash, or continues for free or for diamonds.</summary>
    PlaneMiniGameWindowExtraLife = 81,

    // The digging event
    GoldDiggerFieldReload = 89,
}
