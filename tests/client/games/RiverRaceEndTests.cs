using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Ends the event with river races in many situations. The player must always get back to the main screen without paying.</summary>
public sealed class RiverRaceEndTests : MinigameEndTests<PlaneEventData>
{
    /// <summary>The score with which the tests win a race.</summary>
    const int Score = 10;

    [Theory, MemberData(nameof(Endings))]
    public void EventEndsDuringARace(int secondsPastEnd, bool hasRank)
    {
        SetRank(hasRank);
        Fly();
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(Endings))]
    public void EventEndsBeforeACrash(int secondsPastEnd, bool hasRank)
    {
        SetRank(hasRank);
        UseFreeRescue();
        var race = Fly();
        EndEventAndCheck(secondsPastEnd, () => Crash(race));
    }

    [Theory, MemberData(nameof(Endings))]
    public void EventEndsBeforeThePlayerPaysToContinueARace(int secondsPastEnd, bool hasRank)
    {
        SetRank(hasRank);
        UseFreeRescue();
        Crash(Fly());
        EndEventAndCheck(secondsPastEnd, nextClick: WaitFor<FailLevelPopup>().BuyButton.Rect);
    }

    [Theory, MemberData(nameof(Endings))]
    public void EventEndsBeforeThePlayerContinuesARaceForFree(int secondsPastEnd, bool hasRank)
    {
        SetRank(hasRank);
        Crash(Fly());
        EndEventAndCheck(secondsPastEnd, nextClick: WaitFor<FailLevelPopup>().BuyButton.Rect);
    }

    [Theory, MemberData(nameof(Endings))]
    public void EventEndsWhenARaceIsWon(int secondsPastEnd, bool hasRank)
    {
        SetRank(hasRank);
        StartRace().CompleteLevel(Score);
        App.Until(() => Top is PlaneMiniGameWinScreen);
        EndEventAndCheck(secondsPastEnd);
    }

    /// <summary>Wins the race that the player is flying, because the game shows the end of the event only after it.</summary>
    private protected override bool TryGoOn()
    {
        if (Top is not PlaneMiniGameScreen race || !race.IsFlying && !race.IsWaiting)
            return base.TryGoOn();
        race.CompleteLevel(Score);
        return true;
    }

    /// <summary>Uses up the free chance to continue after a crash, so that continuing costs diamonds.</summary>
    void UseFreeRescue() => App.Await(new Promotions.SkipFailRequest { data = Event.Data }.WaitForServerApprove());

    /// <summary>Opens a race that waits for the player's first key.</summary>
    PlaneMiniGameScreen StartRace()
    {
        App.Click(OpenEvent().PlayButton.Button.Rect);
        App.Until(() => Top is PlaneMiniGameScreen { IsWaiting: true });
        return (PlaneMiniGameScreen)Top;
    }

    PlaneMiniGameScreen Fly()
    {
        var race = StartRace();
        App.Press(Key.Up);
        return race;
    }

    /// <summary>Does what the game does after a collision, because flying into a barrier would take too long.</summary>
    static void Crash(PlaneMiniGameScreen race)
    {
        race.Game.Pause();
        race.Game.Crashed!();
        race.Game.CrashShown!();
    }
}
