using static Corvane.TransactionSource;

namespace Corvane;

/// <summary>Determines the place in the game where a change of the wallet occurs.</summary>
static class TransactionLocations
{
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
