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
        RestartInNewSeason();
        PlayIntroduction(clicksGoldenPass);
        Assert.False(TutorialSystem.active);
        Assert.Equal(clicksGoldenPass, Top is SeasonPassOfferScreen);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(2);
        Assert.IsType<MainScreen>(Top);
    }

    [Fact]
    public void PlayerTakesTheFirstAwardDuringTheIntroduction()
    {
        RestartInNewSeason();
        int money = Inventory.InstanceReadonly.money;
        PlayIntroduction(clicksGoldenPass: false);
        var coins = SeasonPass.InstanceReadonly.progress!.data.awardsData.awards[0].award.award;
        Assert.Equal(money + coins.amount, Inventory.InstanceReadonly.money);
    }

    [Fact]
    public void RunningSeasonWaitsForThePlayersLevel()
    {
        int requiredLevel = GameData.All<SeasonPassData>().Single().level;
        Game.RestartLater(Duration.Zero, wallet => wallet.level = requiredLevel - 1, knowsSeason: false);
        App.Advance(3);
        Assert.False(SeasonPass.InstanceReadonly.IsActive);
        App.Await(new RaiseLevel().WaitForServerApprove());
        WaitFor<SeasonPassStartEventScreen>();
    }

    /// <summary>Restarts the game with a player who can join the season but doesn't know it yet. Then waits for the screen that announces the season.</summary>
    void RestartInNewSeason()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12, knowsSeason: false);
        WaitFor<SeasonPassStartEventScreen>();
    }

    /// <summary>Follows the tutorial until it points at the panel of the golden pass, and ends it with a click on or beside this panel.</summary>
    void PlayIntroduction(bool clicksGoldenPass)
    {
        App.Click(((SeasonPassStartEventScreen)Top).StartButton.Rect);
        // When the tutorial asks for no action, the default is to sleep until the game's clock has moved on. Here, the clock stands still.
        new TutorialPlayer(App) { OnIdle = () => { } }.PlayUntil(() => CurrentStep.IsExplainingGoldenPass);
        App.Until(() => TutorialBehaviour.Instance.WaitsForAnyTap);
        App.Advance(1);
        var panel = ((SeasonPassScreen)Top).Ticket.Rect;
        Vector2 onPanel = panel.ScreenAt(.3f, .3f), besidePanel = panel.ScreenAt(2, .3f);
        App.Click(clicksGoldenPass ? onPanel : besidePanel);
        App.Advance(2);
    }

    sealed class RaiseLevel : Module<Inventory>.Request
    {
        protected override void Process(Inventory wallet) => wallet.level++;
    }
}
