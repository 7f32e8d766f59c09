using static Corvane.TransactionSource;

namespace Corvane;

/// <summary>Determines the place in the game where a change of the wallet occurs, for analytics.</summary>
static class TransactionLocations
{
    /// <summary>Returns the place, or null if it is unknown.</summary>
    /// <param name="source">The reason for the change.</param>
    /// <param name="custom">The place that the caller has given. Only used for sources that can occur in several places.</param>
    public static LocationType? Get(TransactionSource source, LocationType? custom) => source switch
    {
        // Sources that can occur in several places.
        ResourceBuyForCash or ResourceBuyForTicket or ChestOpen or TransactionSource.Validation or SkinBonus or BlastApplyExpendable => custom,
        // Of all rewarded videos, only those of expeditions give a place.
        AdsReceivingAward => custom ?? LocationType.Main,

        // All others, in the order of LocationType.
        PlayerCreation or LevelUp or CashOfferPurchase or DogDailyBonus or HuaweiInstallGift => LocationType.Main,
        CashPurchase or MoneyPurchase or BankOfferPurchase => LocationType.Bank,
        ShopItemBuy => LocationType.Shop,
        BlastStart or BlastReward or BlastBonusReward or BlastDailyReward or BlastDailyUnlockReward or
            BlastBuyExtraMoves or BlastBuyExtraMovesAds => LocationType.Blast,
        QuestComplete or QuestStepComplete => LocationType.Quest,
        RecipeStart or RecipeComplete or RecipeSpeedup or RecipeQueueUpgrade or RecipeProductionUpgrade or
            TreeRestore or GrassHarvest or FactorySlotPurchase or ShelfToBarn => LocationType.Recipe,
        StorageUpgrade or ItemSell => LocationType.Barn,
        ManufactureLoad or ManufactureReward => LocationType.Manufacture,
        FarmBuildingBuild or FarmBuildingSpeedup or FarmExpansionUnlock or FarmExpansionSpeedup or
            FarmDecorMoveToInventory or FarmDecorFromInventory or BuildDoghouseReward => LocationType.Farm,
        CityBuildingBuild or CityBuildingSpeedup or CityDecorBuild or CityDecorSpeedup or CityDistrictUnlock or CitySlotSetSkin => LocationType.City,
        OrderboardComplete or OrderboardSpeedup => LocationType.Orderboard,
        CargoPortLoad or CargoPortReward or CargoPortSpeedup or CargoPortBuyShip => LocationType.Cargo,
        TutorialAddResource or TutorialComplete or TutorialCompleteTip => LocationType.Tutorial,
        StoryChapterComplete => LocationType.Story,
        TaleStart or TaleComplete or TransactionSource.TaleProgress or TaleActionComplete or TaleActionReward or TaleActionChoice => LocationType.Tale,
        MarketBuy or MarketSpeedup or MarketNewSlotPurchase => LocationType.Market,
        HydroplaneSend or HydroplaneReward or HydroplaneSpeedup or
            HydroplaneBuyPlane or HydroplaneBuyIsland or HydroplaneSpeedUpIsland => LocationType.Hydroplane,
        BureauDuplicate => LocationType.Bureau,
        BureauOrderSpeedup or BureauOrderComplete or BureauOrderReward => LocationType.BureauOrder,
        MiniGameClearLife or MiniGameGetStartLife or MiniGameSpendLife or MiniGameAwardLife or MiniGameLifeAccumulate or
            MiniGameBuySkipFail or MiniGameFreeSkipFail or MiniGameProgressReward or MiniGameRatingReward or
            MiniGameMarket or MiniGameCurrencyPurchase or MiniGameClearItems => LocationType.MiniGame,
        SeasonPassStageFinish or SeasonPassProgressReward or SeasonPassOrderReward or SeasonPassGoldenTicketBuy => LocationType.SeasonPass,
        BlastMiniGameBuyExtraMoves => LocationType.BlastMiniGame,
        CoreEventProgressRewardDaily or CoreEventProgressRewardWeekly => LocationType.CoreEvent,
        GoldDiggerReward or GoldDiggerConverting => LocationType.GoldDiggerMiniGame,
        ExpeditionQuestReward or ExpeditionBuildReward or ExpeditionEnergyCollectBonus or ExpeditionClearObstacle or
            ExpeditionSpendResource or ExpeditionCraftSpeedUp or ExpeditionCraftComplete => LocationType.Expedition,

        // Cheats, changes by administrators, most offers, and MiniGameSkipFailAds.
        _ => null,
    };
}
