using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the offers of the season's golden pass outside the season's own screen.</summary>
public sealed class GoldenPassOfferTests : GameTests
{
    static SeasonPassProgress Season => SeasonPass.InstanceReadonly.progress!;

    /// <summary>The number of points that completes the first stage that isn't free.</summary>
    static int PointsForAStage => Season.data.awardsData.GetTotalPoints(stageIndex: 1);

    /// <summary>The screen of the barn advertises the golden pass only if the pass would enlarge the barn immediately.</summary>
    [Fact]
    public void GoldenPassIsOnlyMentionedWhereItHelps()
    {
        Game.JoinSeason(level: 20);
        var biggerBarn = Season.data.awardsData.awards[1].goldenAward.Perk!;
        Season.data.buyPointsData = [new() { screenType = ScreenType.Inventory, perkType = PerkType.StorageLimit, icon = biggerBarn.icon }];
        Assert.False(IsPassMentioned<InventoryScreen>());
        App.Await(ScreenController.Instance.CloseAllScreens());

        App.GiveSeasonPoints(PointsForAStage);
        App.WaitForSeason();
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
        Assert.False(IsPassMentioned<SettingsScreen>());
        App.Await(ScreenController.Instance.CloseAllScreens());
        Assert.True(IsPassMentioned<InventoryScreen>());

        App.Click(SeasonPassBuyPointPopup.Instance.BuyButton.Rect);
        Assert.True(WaitFor<SeasonPassOfferScreen>().Tooltip.Object.IsLive);
        Assert.False(SeasonPassBuyPointPopup.Instance.Opened);
    }

    [Fact]
    public void BankLeadsToTheOfferOfTheGoldenPass()
    {
        Game.JoinSeason(level: 20);
        App.Until(() => PromoSystem.GetActiveBankPromos(BankType.Cash).Any(offer => offer.Data is SeasonPassBankOfferPromoData));
        App.Await(ScreenController.Screen<BankScreen>().Show(BankType.Cash));
        App.Advance(1);
        App.Click(((BankScreen)Top).Offers.Single(card => card.Data is SeasonPassBankOfferPromoData).BuyButton.Rect);
        App.Until(() => Top is SeasonPassOfferScreen);
    }

    [Fact]
    public void OfferOfTheGoldenPassListsItsImmediateAwards()
    {
        Game.JoinSeason(level: 20);
        // Gives the offer a screen of its own, and adds enough points for another stage of the season.
        var data = Season.data.simpleOffer!;
        data.otherSettings.promoLayout = new() { guid = "bankOfferLayout" };
        data.items.Add(new() { item = ItemStack.SpecialItem(Season.data.pointsItem, PointsForAStage) });
        App.Until(() => PromoSystem.GetActiveBankPromos(BankType.Cash).Any(offer => offer.Data == data));
        var offer = PromoSystem.GetActiveBankPromos(BankType.Cash).Single(offer => offer.Data == data);
        App.Await(ScreenController.Screen<PromoScreen>().Show(new PromoView.Data { promo = offer }));
        App.Advance(1);

        var tip = OpenTip();
        Assert.Equal([(0, true), (1, true), (1, false)], tip.Awards.Select(award => (award.index, award.isGold)));
        App.Click(tip.BuyButton.Rect);
        App.Click(Game.WaitForQuestion());
        App.Until(() => Season.HasGoldenPass && Season.lastCompletedStage == 1);
    }

    /// <summary>The offer's screen lists the awards that the player gets immediately. After the purchase, the golden pass isn't offered any more.</summary>
    [Fact]
    public void SeasonStartPackIncludesTheGoldenPassAndTwoStages()
    {
        OpenStartPack();
        var tip = OpenTip();
        // The pack's sixty points complete stages 1 and 2. Its golden pass adds the golden awards of stages 0 to 2.
        Assert.Equal([(0, true), (1, true), (2, true), (1, false), (2, false)], tip.Awards.Select(award => (award.index, award.isGold)));
        Game.Buy(tip.BuyButton.Rect);
        Assert.Equal((true, 2), (Season.HasGoldenPass, Season.lastCompletedStage));
        Assert.Null(OfferSteps.Button.Shown);
        Assert.Empty(PromoSystem.GetActiveBankPromos(BankType.Cash));
    }

    [Fact]
    public void ExpiredSeasonPackCantBeBoughtFromItsTip()
    {
        OpenStartPack();
        var tip = OpenTip();
        App.EndOffer("goldenStart");
        App.Click(tip.BuyButton.Rect);
        App.Advance(2);
        Assert.False(IAPManager.Instance.IsPurchaseInProgress);
        Assert.IsType<MainScreen>(Top);
    }

    /// <summary>Opens a screen, and returns whether it advertises the golden pass.</summary>
    bool IsPassMentioned<T>() where T : UIScreen, IScreenSetup
    {
        App.Await(ScreenController.Screen<T>().Show());
        App.Advance(1);
        return SeasonPassBuyPointPopup.Instance.Opened;
    }

    /// <summary>Starts the game with a season in which the golden pass is also sold together with points, and opens this offer from the main screen.</summary>
    void OpenStartPack()
    {
        Game.RestartWithOffers(["goldenWalk", "goldenStart"]);
        App.Until(() => OfferSteps.Button.Shown != null && PromoSystem.GetActiveBankPromos(BankType.Cash).Any());
        App.Advance(3);
        Assert.IsType<MainScreen>(Top);
        App.Click(OfferSteps.Button.Target);
        WaitFor<PromoScreen>();
    }

    /// <summary>Opens the list of awards that the open offer gives immediately.</summary>
    SeasonPassOfferTipScreen OpenTip()
    {
        App.Click(Top.Object.GetBelow<PromoSeasonPassTipButtonRenderer>()!.Button.Rect);
        return WaitFor<SeasonPassOfferTipScreen>();
    }
}
