using Corvane.Gui.Events;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests when a new season starts for the player, and the tutorial that explains it.</summary>
public sealed class SeasonIntroductionTests : GameTests
{
    /// <summary>The tutorial ends at the panel of the golden pass. A click on it opens the offer; a click elsewhere only ends the tutorial.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ANewSeasonIsIntroducedOnce(bool clicksGoldenPass)
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12, knowsSeason: false);
        var start = WaitFor<SeasonPassStartEventScreen>();
        int money = Inventory.InstanceReadonly.money;
        App.Click(start.StartButton.Rect);
        // During the tutorial, the player collects the award of the first stage.
        new TutorialPlayer(App) { OnIdle = () => { } }.PlayUntil(() => CurrentStep.IsExplainingGoldenPass);
        App.Until(() => TutorialBehaviour.Instance.WaitsForAnyTap);
        App.Advance(1);
        var goldenPass = ((SeasonPassScreen)Top).Ticket.Rect;
        App.Click(goldenPass.ScreenAt(clicksGoldenPass ? .3f : 2, .3f));

        App.Advance(2);
        Assert.False(TutorialSystem.active);
        Assert.Equal(clicksGoldenPass, Top is SeasonPassOfferScreen);
        var award = SeasonPass.InstanceReadonly.progress!.data.awardsData.awards[0].award.award;
        Assert.Equal(money + award.amount, Inventory.InstanceReadonly.money);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(2);
        Assert.IsType<MainScreen>(Top);
    }

    [Fact]
    public void RunningSeasonWaitsForThePlayersLevel()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 7, knowsSeason: false);
        App.Advance(3);
        Assert.False(SeasonPass.InstanceReadonly.IsActive);
        App.Await(new RaiseLevel().WaitForServerApprove());
        WaitFor<SeasonPassStartEventScreen>();
    }

    sealed class RaiseLevel : Module<Inventory>.Request
    {
        protected override void Process(Inventory wallet) => wallet.level++;
    }
}
