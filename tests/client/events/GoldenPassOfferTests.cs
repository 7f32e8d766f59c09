using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the offers of the season's golden pass outside the season's own screen.</summary>
public sealed class GoldenPassOfferTests : GameTests
{
    /// <summary>The index of the first stage that requires points. Its golden award is a larger barn.</summary>
    const int FirstStage = 1;

    static SeasonPassProgress Season => SeasonPass.InstanceReadonly.progress!;

    static int PointsForFirstStage => Season.data.awardsData.GetTotalPoints(FirstStage);

    /// <summary>The golden pass enlarges the barn only after the first stage. Until then, the barn's screen doesn't mention it.</summary>
    [Fact]
    public void GoldenPassIsOnlyMentionedWhereItHelps()
    {
        JoinSeasonThatEnlargesTheBarn();
        Assert.False(IsPassMentioned<InventoryScreen>());
        CompleteFirstStage();
        Assert.False(IsPassMentioned<SettingsScreen>());
        Assert.True(IsPassMentioned<InventoryScreen>());
    }

    [Fact]
    public void AdvertisementInTheBarnLeadsToTheOfferOfTheGoldenPass()
    {
        JoinSeasonThatEnlargesTheBarn();
        CompleteFirstStage();
        Open<InventoryScreen>();
        App.Click(SeasonPassBuyPointPopup.Instance.BuyButton.Rect);
        // The offer explains how the pass enlarges the barn.
        Assert.True(WaitFor<SeasonPassOfferScreen>().Tooltip.Object.IsLive);
        Assert.False(SeasonPassBuyPointPopup.Instance.Opened);
    }

    [Fact]
    public void BankLeadsToTheOfferOfTheGoldenPass()
    {
        Game.JoinSeason(level: 20);
        WaitForBankOffer();
        App.Await(ScreenController.Screen<BankScreen>().Show(BankType.Cash));
        App.Advance(1);
        App.Click(((BankScreen)Top).Offers.Single(card => card.Data is SeasonPassBankOfferPromoData).BuyButton.Rect);
        App.Until(() => Top is SeasonPassOfferScreen);
    }

    [Fact]
    public void OfferOfTheGoldenPassListsItsImmediateAwards()
    {
        Game.JoinSeason(level: 20);
        // Gives the offer a screen of its own, and adds points. The records belong to this test's game, so the change needn't be undone.
        var data = Season.data.simpleOffer!;
        data.otherSettings.promoLayout = new() { guid = "bankOfferLayout" };
        data.items.Add(new() { item = ItemStack.SpecialItem(Season.data.pointsItem, PointsForFirstStage) });
        App.Await(ScreenController.Screen<PromoScreen>().Show(new PromoView.Data { promo = WaitForBankOffer() }));
        App.Advance(1);

        var tip = OpenTip();
        // The points complete stage 1. The golden pass adds the golden awards of stages 0 and 1.
        Assert.Equal([(0, true), (1, true), (1, false)], tip.Awards.Select(award => (award.index, award.isGold)));
        App.Click(tip.BuyButton.Rect);
        App.Click(Game.WaitForQuestion());
        App.Until(() => Season.HasGoldenPass && Season.lastCompletedStage == FirstStage);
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

    /// <summary>Joins a season whose golden pass enlarges the barn, and lets the barn's screen advertise this.</summary>
    void JoinSeasonThatEnlargesTheBarn()
    {
        Game.JoinSeason(level: 20);
        var largerBarn = Season.data.awardsData.awards[FirstStage].goldenAward.Perk!;
        // The records belong to this test's game, so the change needn't be undone.
        Season.data.buyPointsData = [new() { screenType = ScreenType.Inventory, perkType = PerkType.StorageLimit, icon = largerBarn.icon }];
    }

    /// <summary>Completes the first stage, and closes the season's screen, which then opens automatically.</summary>
    void CompleteFirstStage()
    {
        App.GiveSeasonPoints(PointsForFirstStage);
        App.WaitForSeason();
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
    }

    void Open<T>() where T : UIScreen, IScreenSetup
    {
        App.Await(ScreenController.Screen<T>().Show());
        App.Advance(1);
    }

    /// <summary>Opens a screen for a moment, and returns whether it advertises the golden pass.</summary>
    bool IsPassMentioned<T>() where T : UIScreen, IScreenSetup
    {
        Open<T>();
        bool isMentioned = SeasonPassBuyPointPopup.Instance.Opened;
        App.Await(ScreenController.Instance.CloseAllScreens());
        return isMentioned;
    }

    /// <summary>Waits until the bank sells the golden pass, and returns this offer.</summary>
    BankOfferPromoBehaviour WaitForBankOffer()
    {
        var data = Season.data.simpleOffer;
        App.Until(() => PromoSystem.GetActiveBankPromos(BankType.Cash).Any(offer => offer.Data == data));
        return PromoSystem.GetActiveBankPromos(BankType.Cash).Single(offer => offer.Data == data);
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
