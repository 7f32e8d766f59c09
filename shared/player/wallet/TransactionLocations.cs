using static Corvane.TransactionSource;

namespace Corvane;

/// <summary>Determines the place in the game where a change of the wallet occurs.</summary>
/// <remarks>
/// The ranges follow the order of <see cref="TransactionSource"/>, so they also contain all sources between their ends. A new source, which gets
/// the next number, needs an own entry here.
/// </remarks>
static class TransactionLocations
{
    /// <summary>Returns the place for analytics, or null if it is unknown.</summary>
    /// <param name="source">The reason for the change.</param>
    /// <param name="custom">The place that the caller has given. Only used for sources that can occur in several places.</param>
    public static LocationType? Get(TransactionSource source, LocationType? custom) => source switch
    {
        CashPurchase or MoneyPurchase or BankOfferPurchase => LocationType.Bank,
        PlayerCreation or LevelUp or CashOfferPurchase or DogDailyBonus or HuaweiInstallGift => LocationType.Main,
        QuestComplete or QuestStepComplete => LocationType.Quest,
        >= RecipeStart and <= GrassHarvest or FactorySlotPurchase or ShelfToBarn => LocationType.Recipe,
        StorageUpgrade or ItemSell => LocationType.Barn,
        ManufactureLoad or ManufactureReward => LocationType.Manufacture,
        >= FarmBuildingBuild and <= FarmDecorFromInventory or BuildDoghouseReward => LocationType.Farm,
        >= CityBuildingBuild and <= CitySlotSetSkin => LocationType.City,
        ShopItemBuy => LocationType.Shop,
        OrderboardComplete or OrderboardSpeedup => LocationType.Orderboard,
        >= CargoPortLoad and <= CargoPortBuyShip => LocationType.Cargo,
        >= TutorialAddResource and <= TutorialCompleteTip => LocationType.Tutorial,
        >= BlastStart and <= BlastBuyExtraMoves or BlastBuyExtraMovesAds => LocationType.Blast,
        StoryChapterComplete => LocationType.Story,
        >= TaleStart and <= TaleActionChoice => LocationType.Tale,
        >= MarketBuy and <= MarketNewSlotPurchase => LocationType.Market,
        >= HydroplaneSend and <= HydroplaneSpeedUpIsland => LocationType.Hydroplane,
        >= BureauOrderSpeedup and <= BureauOrderReward => LocationType.BureauOrder,
        BureauDuplicate => LocationType.Bureau,
        >= MiniGameClearLife and <= MiniGameFreeSkipFail or >= MiniGameProgressReward and <= MiniGameAwardLife or
            >= MiniGameMarket and <= MiniGameClearItems => LocationType.MiniGame,
        >= SeasonPassStageFinish and <= SeasonPassGoldenTicketBuy => LocationType.SeasonPass,
        BlastMiniGameBuyExtraMoves => LocationType.BlastMiniGame,
        CoreEventProgressRewardDaily or CoreEventProgressRewardWeekly => LocationType.CoreEvent,
        GoldDiggerReward or GoldDiggerConverting => LocationType.GoldDiggerMiniGame,
        >= ExpeditionQuestReward and <= ExpeditionCraftComplete => LocationType.Expedition,
        ResourceBuyForCash or ResourceBuyForTicket or ChestOpen or TransactionSource.Validation or SkinBonus or BlastApplyExpendable => custom,
        AdsReceivingAward => custom ?? LocationType.Main,
        _ => null,
    };
}
