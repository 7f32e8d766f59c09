using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests how players reach the awards of the season from other screens, and how they use an award that they have collected.</summary>
public sealed class SeasonPrizeTests : GameTests
{
    /// <summary>The number of points that completes ten stages.</summary>
    const int PointsForTen = 320;

    public SeasonPrizeTests()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 20);
        App.Until(() => SeasonPass.InstanceReadonly.IsActive);
    }

    static SeasonPassProgress Season => SeasonPass.InstanceReadonly.progress!;

    [Fact]
    public void ShopLeadsToADecorationThatOnlyTheSeasonGives()
    {
        // Replaces an award of the season with a decoration that the shop doesn't sell.
        var prize = Season.data.awardsData.awards[9].goldenAward.award;
        prize.award = ItemStack.FarmDecor(GameData.All<DecorData>().First(decor => decor.name == "meadowFountain"), 1);
        App.Await(ScreenController.Screen<ShopScreen>().Show(new ShopScreen.Data(Array.IndexOf(ShopData.Instance.pages, ShopData.Instance.decorPage))));
        App.Advance(1);
        App.Click(((ShopScreen)Top).Offers.Single(card => card.SeasonButton != null).SeasonButton!.Rect);
        App.Until(() => TutorialSystem.currentStep != null && Top is SeasonPassScreen);
        var award = ((SeasonPassScreen)Top).RewardsTab.GetAwardView(9, isGolden: true)!;
        Assert.InRange(award.Rect.ScreenAt(.5f, .5f).X, 300, 1100);
        App.Advance(1);
        App.Click(new Vector2(640, 360));
        App.Advance(1);
        Assert.False(TutorialSystem.active);
    }

    [Fact]
    public void SeasonSkinCanBePreviewedBeforeItIsWon()
    {
        var screen = Open();
        App.Click(screen.Tabs[1].Rect);
        App.Advance(1);
        screen.RewardsTab.ShowAward(19, isGolden: false, withArrow: false).Forget();
        App.Until(() => screen.RewardsTab.Tooltip.ShowButton.Object.IsLive);
        App.Advance(1);
        App.Click(screen.RewardsTab.Tooltip.ShowButton.Rect);
        App.Until(() => Top is SkinScreen);
        App.Advance(1);
        Assert.Contains(((SkinScreen)Top).Skins, card => card.Data is { IsLocked: true, SkinData.name: "lilyHouseIvy" });
    }

    [Fact]
    public void EscapeClosesTheSeasonWhileAnAwardIsExplained()
    {
        var screen = Open();
        App.Click(screen.Ticket.Stand.Rect);
        App.Until(() => screen.RewardsTab.Tooltip.Object.IsLive);
        App.Advance(1);
        Assert.True(screen.RewardsTab.Tooltip.Object.IsLive);
        App.Press(Key.Escape);
        App.Advance(1);
        Assert.False(MobileNative.IsAsking);
        Assert.IsType<MainScreen>(Top);
    }

    [Fact]
    public void DecorationCanBePlacedAsSoonAsItIsCollected()
    {
        App.Await(new Give { points = PointsForTen, ticket = true }.WaitForServerApprove());
        App.Until(() => Top is SeasonPassScreen);
        var screen = (SeasonPassScreen)Top;
        App.Until(() => !ScreenController.Instance.Locked && screen is { Locked: false, IsWatched: false });
        var award = screen.RewardsTab.GetAwardView(9, isGolden: true)!;
        Assert.Contains(award.Object.AllBelow<Label>().ToArray(), label => label.Text == "3");
        App.Advance(1);
        App.Click(award.TakeButton.Rect);
        App.Until(() => Top is SeasonPassAwardScreen);
        App.Advance(1);
        Assert.Empty(((SeasonPassAwardScreen)Top).GoldenAwards);
        App.Click(((SeasonPassAwardScreen)Top).CollectButton.Rect);
        App.Until(() => MainScreen.Instance!.IsEditing);
        App.Advance(1);
        App.Click(MainScreen.Instance!.EditTool.ApplyButton!.Rect);
        App.Advance(1);
        Assert.Contains(PlayerMap.InstanceReadonly.objects.Values, thing => thing.data?.name == "lanternPost");
    }

    /// <summary>The screen of the barn advertises the golden pass only if the pass would enlarge the barn immediately.</summary>
    [Fact]
    public void GoldenPassIsOnlyMentionedWhereItHelps()
    {
        Season.data.buyPointsData =
        [
            new() { screenType = ScreenType.Inventory, perkType = PerkType.StorageLimit, icon = Season.data.awardsData.awards[1].goldenAward.Perk!.icon }
        ];
        Assert.False(IsMentioned<InventoryScreen>());
        App.Await(new Give { points = 20 }.WaitForServerApprove());
        App.Until(() => Top is SeasonPassScreen { Locked: false, IsWatched: false } && !ScreenController.Instance.Locked);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
        Assert.False(IsMentioned<SettingsScreen>());
        Assert.True(IsMentioned<InventoryScreen>(stays: true));
        App.Click(SeasonPassBuyPointPopup.Instance.BuyButton.Rect);
        App.Until(() => Top is SeasonPassOfferScreen);
        App.Advance(1);
        Assert.True(((SeasonPassOfferScreen)Top).Tooltip.Object.IsLive);
        Assert.False(SeasonPassBuyPointPopup.Instance.Opened);
    }

    [Fact]
    public void GoldenPassOfferInTheBankListsItsImmediateAwards()
    {
        App.Until(() => PromoSystem.GetActiveBankPromos(BankType.Cash).Any(offer => offer.Data is SeasonPassBankOfferPromoData));
        App.Await(ScreenController.Screen<BankScreen>().Show(BankType.Cash));
        App.Advance(1);
        App.Click(((BankScreen)Top).Offers.Single(card => card.Data is SeasonPassBankOfferPromoData).BuyButton.Rect);
        App.Until(() => Top is SeasonPassOfferScreen);
        App.Await(ScreenController.Instance.CloseAllScreens());

        // Gives the offer a screen of its own, and adds enough points for another stage of the season.
        var offer = Season.data.simpleOffer!;
        offer.otherSettings.promoLayout = new() { guid = "bankOfferLayout" };
        offer.items.Add(new() { item = ItemStack.SpecialItem(Season.data.pointsItem, 20) });
        App.Await(ScreenController.Screen<PromoScreen>()
            .Show(new PromoView.Data { promo = PromoSystem.GetActiveBankPromos(BankType.Cash).Single(promo => promo.Data == offer) }));
        App.Advance(1);
        App.Click(Top.Object.GetBelow<PromoSeasonPassTipButtonRenderer>()!.Button.Rect);
        App.Until(() => Top is SeasonPassOfferTipScreen);
        App.Advance(1);
        var tip = (SeasonPassOfferTipScreen)Top;
        Assert.Equal([(0, true), (1, true), (1, false)], tip.Awards.Select(award => (award.index, award.isGold)));
        App.Click(tip.BuyButton.Rect);
        App.Click(Game.WaitForQuestion());
        App.Until(() => Season.HasGoldenPass && Season.lastCompletedStage == 1);
    }

    bool IsMentioned<T>(bool stays = false) where T : UIScreen, IScreenSetup
    {
        App.Await(ScreenController.Screen<T>().Show());
        App.Advance(1);
        bool isMentioned = SeasonPassBuyPointPopup.Instance.Opened;
        if (!stays)
            App.Await(ScreenController.Instance.CloseAllScreens());
        return isMentioned;
    }

    SeasonPassScreen Open()
    {
        App.Click(Top.Object.GetBelow<SeasonPassButton>()!.Target.Rect);
        App.Until(() => Top is SeasonPassScreen { Locked: false, IsWatched: false } && !ScreenController.Instance.Locked);
        App.Advance(1);
        return (SeasonPassScreen)Top;
    }

    sealed class Give : Module<SeasonPass>.Request
    {
        public int points;
        public bool ticket;

        protected override void Process(SeasonPass season)
        {
            var info = new TransactionInfo(TransactionSource.Cheat);
            Inventory.Instance.Award(ItemStack.SpecialItem(season.progress!.data.pointsItem, points), checkStorage: false, info);
            if (ticket)
                Inventory.Instance.Award(ItemStack.SpecialItem(season.progress.data.goldenPassItem, 1), checkStorage: false, info);
        }
    }
}
