using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests special offers for real money on the main screen: who gets them, and when they open automatically.</summary>
public sealed class OfferTests : GameTests
{
    [Fact]
    public void MainScreenShowsNoOfferToNonPayers()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 10);
        App.Advance(3);
        Assert.IsType<MainScreen>(Top);
        Assert.Null(OfferSteps.Button.Shown);
    }

    [Fact]
    public void OfferOpensAutomaticallyOnceAndIsSoldOnce()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 10);
        OfferSteps.Allow("diamondDays");
        PromoSystem.Init();
        App.Await(new SetSpentMoney { ltv = 1 }.WaitForServerApprove());
        WaitFor<PromoScreen>();
        App.Press(Key.Escape);
        App.Until(() => Top is MainScreen);

        // After the next start, only the button shows the offer.
        Game.RestartLater(Duration.Hours(1));
        App.Advance(3);
        Assert.IsType<MainScreen>(Top);
        Assert.Equal("diamondDays", OfferSteps.Button.Shown?.Data.name);

        int cash = Inventory.InstanceReadonly.cash;
        int diamonds = ((CurrencyOfferPromoData)OfferSteps.Button.Shown!.Data).currencyAmount;
        App.Click(OfferSteps.Button.Target);
        Game.Buy(WaitFor<PromoScreen>().GetBuyButton());
        Assert.Equal(cash + diamonds, Inventory.InstanceReadonly.cash);
        Assert.IsType<MainScreen>(Top);
        Assert.Null(OfferSteps.Button.Shown);
    }

    /// <summary>A daily offer is renewed only when screens can open automatically. Until then, the button must not show a time that has passed.</summary>
    [Fact]
    public void OutdatedDailyOfferShowsNoTime()
    {
        Game.RestartWithOffers(["boardsOfTheDay"]);
        App.Until(() => OfferSteps.Button.Shown != null);
        var time = OfferSteps.Button.Object.GetBelow<TimeLabel>()!;
        Assert.True(time.Object.IsLive);
        using (AutoScreenSystem.Lock())
        {
            Game.GoTo(OfferSteps.Button.Shown!.TimeRange!.Value.end + Duration.Minutes(1));
            App.Advance(1);
            Assert.False(time.Object.IsLive);
        }
        AutoScreenSystem.TryShowScreens().Forget();
        App.Until(() => time.Object.IsLive);
    }

    /// <summary>An offer with <c>dryRun</c> runs only to count the players who would get it.</summary>
    [Fact]
    public void DryRunOfferIsHiddenAndDoesntBlockOtherOffers()
    {
        var trial = GameData.All<CurrencyOfferPromoData>().Single(offer => offer.name == "diamondDays");
        var next = GameData.All<CashTreeOfferPromoData>().Single(offer => offer.name == "royalKennel");
        trial.dryRun = true;
        // Removes the requirements with which these two offers exclude each other.
        trial.purchasePromoRequirements.promoRequirements = next.purchasePromoRequirements.promoRequirements = [];
        Game.RestartWithOffers([trial.name, next.name]);
        App.Until(() => Promotions.InstanceReadonly.progress.ContainsKey(trial));
        App.Until(() => Top is PromoScreen);
        Assert.Same(next, ((PromoScreen)Top).Current!.promoData!.promo!.Data);
        App.Await(ScreenController.Screen<BankScreen>().Show(BankType.Cash));
        Assert.False(((BankScreen)Top).Sale.Object.Active);
    }

    [Fact]
    public void MigrationButtonIsVisibleWhileItsPromotionRuns()
    {
        Assert.False(MainScreen.Instance!.Migration.IsShown);
        OfferSteps.Allow("farrowind");
        PromoSystem.Init();
        App.Until(() => MainScreen.Instance!.Migration.IsShown);
        App.Advance(1);
        App.Click(MainScreen.Instance!.Migration.Rect);
        App.Click(WaitFor<FarrowindMigrationScreen>().CopyPromoCodeButton.Rect);
        Assert.Equal(GlobalConfigs.Instance.farrowindPromoCode, Engine.App.Platform.Clipboard);
        App.Press(Key.Escape);
        App.Until(() => Top is MainScreen);
        Game.GoTo(GameTime.time + Duration.Days(8));
        App.Until(() => !MainScreen.Instance!.Migration.IsShown);
    }
}
