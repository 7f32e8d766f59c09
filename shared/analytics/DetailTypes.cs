using static Corvane.DetailType;
using ActionType = Corvane.AnalyticsEvent.ActionType;
using EventType = Corvane.AnalyticsEvent.Type;

namespace Corvane;

/// <summary>Classifies analytics events, so that the reports can filter them.</summary>
static class DetailTypes
{
    /// <summary>Returns what kind of event this is, who causes it, and the part of the game in which it usually happens.</summary>
    /// <remarks>
    /// Each event is in one line only. An event that is missing here counts as the player's action without a usual location, such as a visit or
    /// a payment.
    /// </remarks>
    public static (EventType Type, ActionType Action, LocationType? Location) Classify(DetailType detail) => detail switch
    {
        // The program, its connection and the player's account
        Loading or Error or UnstableConnection or Reconnect or TrackPerformance or SessionStart => (EventType.Service, ActionType.Event, null),
        LinkProfile or UnlinkProfile or DeleteProfile or LanguageChange or AccountAuthError =>
            (EventType.Service, ActionType.Action, LocationType.Settings),
        ChangeAvatar => ByPlayer(LocationType.Settings),

        // The main screen, and what can happen anywhere
        GdprOpen or Levelup or PlayerDeficits or BarnFullWindow => ByGame(null),
        ShowOffer or NewSpecialPackage or StartPromo or OpenConvertProfileWindow or AdsGetRevenue or AdsPlacementShown => ByGame(LocationType.Main),
        TreeChop or OpenMarketWindow or ShowRateUs or CloseRateUs or DogProgress or AdsViewWindow => ByPlayer(LocationType.Main),

        // Tutorials and tales
        Tutorial => ByPlayer(LocationType.Tutorial),
        TaleTimedOrderNew => ByGame(LocationType.Tale),
        TaleStartCutscene or TaleContinueCutscene or TaleQuestComplete or TaleChapterComplete or TaleTooltipOpen or TaleTimedOrderComplete =>
            ByPlayer(LocationType.Tale),

        // Town and farm
        CitySetSkin => ByPlayer(LocationType.City),
        FarmExpansionEnd => ByGame(LocationType.Farm),
        FarmBuildingReturn or FarmBuildingLocation or BuildFarmRoad => ByPlayer(LocationType.Farm),

        // Trade
        NewOrder => ByGame(LocationType.Orderboard),
        MakeOrder or ViewOrder or DeleteOrder => ByPlayer(LocationType.Orderboard),
        NewCargoOrder => ByGame(LocationType.Cargo),
        CargoMakeOrder or ViewCargoOrder => ByPlayer(LocationType.Cargo),
        NewHydroIsland => ByGame(LocationType.Hydroplane),
        ViewHydroMain or ViewHydroIsland or HydroMakeOrder => ByPlayer(LocationType.Hydroplane),
        BureauNewOrder => ByGame(LocationType.BureauOrder),
        OpenBureauOrderWindow or BureauMakeOrder => ByPlayer(LocationType.BureauOrder),
        OpenBureauWindow or BureauBuyChest => ByPlayer(LocationType.Bureau),
        ShowMarketOffer => ByGame(LocationType.Market),
        ViewMarketItem or BuyMarketOffer => ByPlayer(LocationType.Market),
        ViewPackage => ByPlayer(LocationType.Bank),

        // Timed events
        SeasonPassOrderNew or SeasonPassOrderComplete or SeasonPassGetPerk or SeasonPassWelcomeWindow => ByGame(LocationType.SeasonPass),
        SeasonPassStart or SeasonPassFinal or SeasonPassCompensation or SeasonPassTicketWindowView or SeasonPassBuyTicket or SeasonPassWindowRedirect =>
            ByPlayer(LocationType.SeasonPass),
        CoreEventDayStart or CoreEventDayFinish or CoreEventGetPoint => ByGame(LocationType.CoreEvent),
        ExpeditionQuestStart or ExpeditionQuestComplete or ExpeditionNodeStart or ExpeditionNodeComplete or ExpeditionStagePointReward =>
            ByGame(LocationType.Expedition),
        ExpeditionCraftStart or ExpeditionCraftComplete or ExpeditionMapLoading or ExpeditionPromoWindowQX => ByPlayer(LocationType.Expedition),

        // Minigames
        MiniGameStart or MiniGameFinish => ByGame(LocationType.MiniGame),
        BlastPlayStart or BlastPlayFinish => ByPlayer(LocationType.Blast),
        BlastMiniGamePlayStart or BlastMiniGamePlayFinish or BlastMiniGameBuyLifeTicket or BlastMiniGameWindowExtraLife =>
            ByPlayer(LocationType.BlastMiniGame),
        PlaneMiniGamePlayStart or PlaneMiniGamePlayFinish or PlaneMiniGameBuyLifeTicket or PlaneMiniGameWindowExtraLife =>
            ByPlayer(LocationType.PlaneMiniGame),
        GoldDiggerFieldReload => ByPlayer(LocationType.GoldDiggerMiniGame),

        _ => ByPlayer(null),
    };

    /// <summary>Classifies something that the player does.</summary>
    static (EventType, ActionType, LocationType?) ByPlayer(LocationType? location) => (EventType.Common, ActionType.Action, location);

    /// <summary>Classifies something that happens to the player, such as a level-up or a new order.</summary>
    static (EventType, ActionType, LocationType?) ByGame(LocationType? location) => (EventType.Common, ActionType.Event, location);
}
