using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests that fly river races. The event has just begun, and the player hasn't flown in it yet.</summary>
public abstract class RiverRaceEventTests : GameTests
{
    /// <summary>The number of lives with which the player begins. Each race costs one, and a victory returns it.</summary>
    private protected const int Lives = 5;

    private protected RiverRaceEventTests()
    {
        // The event usually begins for players who have reached its level. This player is new.
        (Data.enabled.settingsEnabled, Data.level) = (true, 1);
        Game.GoTo(Data.NearestSchedule.startTime + Duration.Hours(1));
        PromoSystem.Init();
        App.Until(() => PromoSystem.GameEvents.Any());
        App.Until(() => Event.Progress != null);
    }

    private protected static PlaneEventData Data => GameData.All<PlaneEventData>().Single();

    private protected static PlaneEventPromoBehaviour Event => PromoSystem.AllEvents.OfType<PlaneEventPromoBehaviour>().Single();

    /// <summary>Whether the event's main screen is open and has finished counting new points.</summary>
    private protected static bool IsMainScreenReady => Top is MinigamesMainScreen { Locked: false, Score.Locked: false };

    /// <summary>Clicks the play button on the event's main screen. The race then waits for the player's first press.</summary>
    private protected PlaneMiniGameScreen OpenRace()
    {
        App.Await(Event.ShowMainScreen(Event.CreateScreenData(false)));
        App.Advance(.5f);
        // This message says that a restart of the game has ended the last race.
        if (Top is MessageBoxPopup)
            App.Await(ScreenController.Instance.PopScreen<MessageBoxPopup>());
        App.Click(WaitFor<MinigamesMainScreen>().PlayButton.Button.Rect);
        return WaitForRace();
    }

    /// <summary>Opens a race on a certain track, without flying the races before it.</summary>
    /// <param name="track">The name of the track in content/plane.json.</param>
    /// <param name="seed">The seed with which the segments of the track are chosen.</param>
    private protected PlaneMiniGameScreen OpenRaceOn(string track, int seed)
    {
        App.Await(new Promotions.StartMinigame { data = Data }.WaitForServerApprove());
        var levels = PlaneMiniGameConfig.Instance!.chainLevelGenerator.levels;
        int level = Array.IndexOf(levels, levels.Single(level => level.levelConfig.name == track));
        var race = new Promotions.StartMinigameResponse { Seed = seed, CurrentLevelIndex = level };
        ScreenController.Screen<PlaneMiniGameScreen>().Show(new PlaneMiniGameScreen.StartRaceData(race, Event)).Forget();
        return WaitForRace();
    }

    PlaneMiniGameScreen WaitForRace()
    {
        App.Until(() => Top is PlaneMiniGameScreen { IsWaiting: true });
        return (PlaneMiniGameScreen)Top;
    }

    /// <summary>Closes the screen that congratulates on a won race, and waits for the event's main screen.</summary>
    private protected void LeaveWinScreen()
    {
        App.Click(WaitFor<PlaneMiniGameWinScreen>().ContinueButton.Rect);
        App.Until(() => Top is MinigamesMainScreen);
    }

    /// <summary>Wins a race without flying it, and returns to the event's main screen.</summary>
    private protected void WinRace(int score)
    {
        OpenRace().CompleteLevel(score);
        LeaveWinScreen();
    }

    /// <summary>Continues with whatever award is shown at the moment: chooses a box, opens a chest or collects the award.</summary>
    private protected void TakeAward()
    {
        App.Advance(1);
        switch (Top)
        {
            case PlaneMiniGameAwardScreen { CanChoose: true } boxes:
                App.Click(boxes.AwardViews[1].Rect);
                break;
            case PlaneMiniGameAwardScreen boxes:
                App.Click(boxes.Rect.ScreenAt(.5f, .1f));
                break;
            case AwardsScreen awards:
                App.Click(awards.CollectButton.Rect);
                break;
            case ChestScreen chest:
                App.Click(chest.Rect);
                break;
        }
    }

    /// <summary>Takes all awards that the event gives for the last race.</summary>
    private protected void TakeAwards() => TakeAwardsUntil(() => IsMainScreenReady);

    /// <summary>Takes one award after the other until a condition is true.</summary>
    private protected void TakeAwardsUntil(Func<bool> isReached) => App.Until(() =>
    {
        TakeAward();
        return isReached();
    }, limit: 60);
}
