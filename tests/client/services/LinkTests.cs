using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests links that open a screen of the game as soon as no other screen is open.</summary>
public sealed class LinkTests() : GameTests(new(prepare: () => AppVersion.App.Links.Password = "harvest") { Ending = () => AppVersion.App.Links.Password = "" })
{
    [Fact]
    public void OneLinkCanOpenSeveralScreens()
    {
        Follow("OpenBankScreen=Money&&NoSuchPlace&OpenEvent=Plane&OpenBankScreen=Cash");
        App.Until(() => Top is BankScreen { Locked: false });
        // The link contains OpenBankScreen twice. The bank opens both times with the last value, Cash.
        Assert.Equal(BankType.Cash, ((BankScreen)Top).BankType);
        Top.Close();
        // The link also names the river race, which isn't running, so a message appears.
        App.Until(() => Top is MessageBoxPopup { Locked: false });
        Top.Close();
        App.Until(() => Top is BankScreen { Locked: false });
    }

    [Theory]
    [InlineData("Blast", typeof(BlastEventData), typeof(MinigamesMainScreen))]
    [InlineData("1", typeof(PlaneEventData), typeof(MinigamesMainScreen))]
    [InlineData("GoldDigger", typeof(GoldDiggerEventData), typeof(GoldDiggerMainScreen))]
    public void LinkOpensARunningEvent(string name, Type kind, Type screen)
    {
        var data = GameData.All<EventData>().First(kind.IsInstanceOfType);
        (data.enabled.settingsEnabled, data.level) = (true, 1);
        Game.GoTo(data.NearestSchedule.startTime + Duration.Hours(1));
        App.Until(() => PromoSystem.GameEvents.Any(promo => promo.Progress != null));
        Follow($"OpenEvent={name}");
        App.Until(() => Top.GetType() == screen && !Top.Locked);
        App.Advance(1);
    }

    [Fact]
    public void LinkOpensTheRunningSeason()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 10);
        Follow($"OpenSelectedSeasonPass={SeasonPass.InstanceReadonly.progress!.data.itemIdAsString}");
        App.Until(() => Top is SeasonPassScreen { Locked: false });
        Top.Close();
        Follow("OpenSelectedSeasonPass=yesterday");
        App.Until(() => Top is MessageBoxPopup);
    }

    /// <summary>A link usually restarts the game. If the game is just starting, it must not start again.</summary>
    [Fact]
    public void LinkWaitsWhileTheGameIsLoading()
    {
        Initialization.RestartGame().Forget();
        App.Until(() => Profile.current == null);
        App.Until(() => Profile.current != null);
        Assert.False(Initialization.Initialized);
        var run = GameRun.Current;
        DeeplinkSystem.ProcessDeepLink(DeeplinkSystem.GenerateUrl("OpenBankScreen=Money"));
        App.Until(() => Top is BankScreen { BankType: BankType.Money });
        Assert.Same(run, GameRun.Current);
    }

    /// <summary>The desktop starts the program for each link. A further instance passes its link to the first, which may still be starting, and ends.</summary>
    [Fact]
    public void OnlyOneInstanceRunsAndReceivesAllLinks()
    {
        var first = Start();
        Assert.True(App.Await(first.TryOpen("")));
        var early = Start().TryOpen(DeeplinkSystem.GenerateUrl("NoSuchPlace"));
        first.Listen();
        Assert.False(App.Await(early));
        Assert.False(App.Await(Start().TryOpen(DeeplinkSystem.GenerateUrl("OpenBankScreen=Money"))));
        App.Until(() => Top is BankScreen { BankType: BankType.Money });
        first.Dispose();
        using var next = Start();
        Assert.True(App.Await(next.TryOpen("")));

        static LinkForwarder Start() => new(Engine.App.Platform.DataFolder);
    }

    [Fact]
    public void LinkToAnUnknownBankOpensNothing()
    {
        App.ExpectErrors(() => Follow("OpenBankScreen=7"));
        App.Advance(2);
        Assert.IsType<MainScreen>(Top);
    }

    [Theory]
    [InlineData("corvane://?what?is=this")]
    [InlineData("")]
    [InlineData("?")]
    public void InvalidLinkDoesNothing(string link)
    {
        var run = GameRun.Current;
        DeeplinkSystem.ProcessDeepLink(link);
        App.Advance(1);
        Assert.Same(run, GameRun.Current);
        Assert.IsType<MainScreen>(Top);
    }

    void Follow(string payload)
    {
        var run = GameRun.Current;
        DeeplinkSystem.ProcessDeepLink(DeeplinkSystem.GenerateUrl(payload));
        App.Until(() => GameRun.Current != run && Initialization.Initialized);
    }
}
