using static Corvane.DetailType;

namespace Corvane;

/// <summary>Finds the type, the action type and the usual location of analytics events by their <see cref="DetailType"/>.</summary>
/// <remarks>If you add a new event, check all three methods: by default, it is a common action of the player without a location.</remarks>
static class DetailTypes
{
    /// <summary>Returns Service for events about the program, its connection and the player's account, and Common for all others.</summary>
    public static AnalyticsEvent.Type GetType(DetailType detail) => detail switch
    {
        Loading or Error or UnstableConnection or Reconnect or TrackPerformance or SessionStart or LinkProfile or UnlinkProfile or
            LanguageChange or AccountAuthError or DeleteProfile => AnalyticsEvent.Type.Service,
        _ => AnalyticsEvent.Type.Common,
    };

    /// <summary>Returns Action for things that the player does, and Event for everything else, such as a level-up or an error.</summary>
    public static AnalyticsEvent.ActionType GetAction(DetailType detail) => detail switch
    {
        GdprOpen or Levelup or TaleTimedOrderNew or NewOrder or NewCargoOrder or ShowOffer or ShowMarketOffer or
            NewSpecialPackage or StartPromo or FarmExpansionEnd or NewHydroIsland or BureauNewOrder or
            OpenConvertProfileWindow or PlayerDeficits or Loading or Error or UnstableConnection or Reconnect or
            TrackPerformance or SessionStart or SeasonPassOrderNew or SeasonPassOrderComplete or BarnFullWindow or
            SeasonPassGetPerk or SeasonPassWelcomeWindow or MiniGameStart or MiniGameFinish or AdsGetRevenue or
            AdsPlacementShown or CoreEventDayStart or CoreEventDayFinish or CoreEventGetPoint or ExpeditionQuestStart or
            ExpeditionQuestComplete or ExpeditionNodeStart or ExpeditionNodeComplete or ExpeditionStagePointReward =>
            AnalyticsEvent.ActionType.Event,
        _ => AnalyticsEvent.ActionType.Action,
    };

    /// <summary>Returns the part of the game in which the event usually happens, or null if it has no usual place.</summary>
    public static LocationType? GetLocation(DetailType detail) => detail switch
    {
        Tutorial => LocationType.Tutorial,
        MakeOrder or NewOrder or ViewOrder or DeleteOrder => LocationType.Orderboard,
        CargoMakeOrder or NewCargoOrder or ViewCargoOrder => LocationType.Cargo,
        TreeChop or ShowOffer or OpenMarketWindow or NewSpecialPackage or StartPromo or OpenConvertProfileWindow or
            ShowRateUs or CloseRateUs or DogProgress or AdsViewWindow or AdsGetRevenue or AdsPlacementShown =>
            LocationType.Main,
        BlastPlayStart or BlastPlayFinish => LocationType.Blast,
        TaleStartCutscene or TaleContinueCutscene or TaleQuestComplete or TaleChapterComplete or TaleTooltipOpen or
            TaleTimedOrderNew or TaleTimedOrderComplete => LocationType.Tale,
        ViewPackage => LocationType.Bank,
        ViewMarketItem or ShowMarketOffer or BuyMarketOffer => LocationType.Market,
        FarmExpansionEnd or FarmBuildingReturn or FarmBuildingLocation or BuildFarmRoad => LocationType.Farm,
        ViewHydroMain or ViewHydroIsland or HydroMakeOrder or NewHydroIsland => LocationType.Hydroplane,
        CitySetSkin => LocationType.City,
        OpenBureauOrderWindow or BureauNewOrder or BureauMakeOrder => LocationType.BureauOrder,
        BureauBuyChest or OpenBureauWindow => LocationType.Bureau,
        LinkProfile or UnlinkProfile or LanguageChange or AccountAuthError or ChangeAvatar or DeleteProfile =>
            LocationType.Settings,
        SeasonPassStart or SeasonPassFinal or SeasonPassOrderNew or SeasonPassOrderComplete or
            SeasonPassCompensation or SeasonPassTicketWindowView or SeasonPassBuyTicket or SeasonPassGetPerk or
            SeasonPassWelcomeWindow or SeasonPassWindowRedirect => LocationType.SeasonPass,
        MiniGameStart or MiniGameFinish => LocationType.MiniGame,
        PlaneMiniGamePlayStart or PlaneMiniGamePlayFinish or PlaneMiniGameBuyLifeTicket or
            PlaneMiniGameWindowExtraLife => LocationType.PlaneMiniGame,
        BlastMiniGamePlayStart or BlastMiniGamePlayFinish or BlastMiniGameBuyLifeTicket or
            BlastMiniGameWindowExtraLife => LocationType.BlastMiniGame,
        GoldDiggerFieldReload => LocationType.GoldDiggerMiniGame,
        CoreEventDayStart or CoreEventDayFinish or CoreEventGetPoint => LocationType.CoreEvent,
        ExpeditionQuestStart or ExpeditionQuestComplete or ExpeditionNodeStart or ExpeditionNodeComplete or
            ExpeditionStagePointReward or ExpeditionCraftStart or ExpeditionCraftComplete or ExpeditionMapLoading or
            ExpeditionPromoWindowQX => LocationType.Expedition,
        _ => null,
    };
}
