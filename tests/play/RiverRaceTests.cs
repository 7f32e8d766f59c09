using System.Globalization;
using Corvane.Gui.Events;
using Corvane.Gui.Games;

namespace Corvane.Play;

/// <summary>Plays in a real window: flies the first river race to its end.</summary>
public sealed class RiverRaceTests
{
    [Fact]
    public void PlayerWinsTheFirstRiverRace()
    {
        using var farm = new PlayedFarm("race");
        var game = farm.Window;
        farm.RestartLater(int.Parse(game.Ask(() => River.MinutesToRace), CultureInfo.InvariantCulture), "port.json");
        farm.TakePicture("begun");
        // Tutorials lead the player to the race and start it.
        while (!game.Is(() => River.Race is { IsFlying: true }))
            farm.FollowTutorial();
        farm.TakePicture("river");
        // The plane moves up by a drag of the mouse, and down again by a key.
        game.Drag((700, 400), (700, 300));
        game.WaitUntil(() => River.Race is { Game.Plane.CoursePosition.Y: > 200 });
        farm.TakePicture("upper-lane");
        game.Control("key", "Down");
        game.WaitUntil(() => Screens.Top is PlaneMiniGameWinScreen && TutorialSystem.active);
        while (game.Is(() => TutorialSystem.active))
            farm.FollowTutorial();
        farm.TakePicture("home");
        game.Click(() => Screens.MainButton);
        game.WaitUntil(() => Screens.Top is MinigamesMainScreen { Score.Locked: false } && River.Event.Progress!.CurrentLevelIndex == 1);
        farm.TakePicture("counted");
    }

    /// <summary>Finds objects of the race in the game. This code runs in the game's process, not in the test's.</summary>
    static class River
    {
        public static PlaneEventPromoBehaviour Event => PromoSystem.GameEvents.OfType<PlaneEventPromoBehaviour>().Single();

        public static int MinutesToRace =>
            (int)(GameData.All<PlaneEventData>().Single().NearestSchedule.startTime - GameTime.time).value / GameTime.MINUTE + 60;

        public static PlaneMiniGameScreen? Race => Screens.Top as PlaneMiniGameScreen;
    }
}
