using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

public sealed class RiverRaceEndTests : MinigameEndTests<RiverRaceEndTests, PlaneEventData>
{
    static readonly Dictionary<string, Func<RiverRaceEndTests, Action?>> Steps = With(new()
    {
        ["flying"] = test => Do(() =>
        {
            test.Begin();
            test.App.Press(Key.Up);
        }),
        ["about to crash"] = test =>
        {
            var race = test.Fly(isFreeUsed: true);
            return () => Crash(race);
        },
        ["having crashed"] = test => test.GoOnLater(isFreeUsed: true),
        ["having crashed for the first time"] = test => test.GoOnLater(isFreeUsed: false),
        ["having won"] = test =>
        {
            test.Begin().CompleteLevel(10);
            test.App.Until(() => Top is PlaneMiniGameWinScreen);
            return null;
        },
    });

    public static TheoryData<string, int, bool> Cases => EachWithAndWithoutRank(Steps);

    [Theory]
    [MemberData(nameof(Cases))]
    public void ARiverRaceEndsWhateverThePlayerDoes(string step, int late, bool hasRank) => EndAt(Steps[step], late, hasRank);

    private protected override bool GoesOn()
    {
        if (Top is not PlaneMiniGameScreen race || !race.IsFlying && !race.IsWaiting)
            return base.GoesOn();
        race.CompleteLevel(10);
        return true;
    }

    Action GoOnLater(bool isFreeUsed)
    {
        Crash(Fly(isFreeUsed));
        App.Until(() => Top is FailLevelPopup { Locked: false });
        App.Advance(1);
        return ClickLater(((FailLevelPopup)Top).BuyButton.Rect);
    }

    /// <summary>Starts a race, and presses the first key so that the plane flies.</summary>
    /// <param name="isFreeUsed">Whether the player has already continued a race for free, so that continuing now costs diamonds.</param>
    PlaneMiniGameScreen Fly(bool isFreeUsed)
    {
        if (isFreeUsed)
            App.Await(new Promotions.SkipFailRequest { data = Event.Data }.WaitForServerApprove());
        var race = Begin();
        App.Press(Key.Up);
        return race;
    }

    static void Crash(PlaneMiniGameScreen race)
    {
        race.Game.Pause();
        race.Game.Crashed!();
        race.Game.CrashShown!();
    }

    PlaneMiniGameScreen Begin()
    {
        App.Click(Open().PlayButton.Button.Rect);
        App.Until(() => Top is PlaneMiniGameScreen { IsWaiting: true });
        return (PlaneMiniGameScreen)Top;
    }
}
