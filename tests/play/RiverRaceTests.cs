using Corvane.Gui.Events;
using Corvane.Gui.Games;

namespace Corvane.Play;

/// <summary>Plays in a real window: flies the first river race to its end.</summary>
public sealed class RiverRaceTests : IDisposable
{
    readonly PlayedFarm _farm = new("race");

    PlayedWindow Game => _farm.Window;

    [Fact]
    public void PlayerWinsTheFirstRiverRace()
    {
        // The player is at level 14, at which the race is already open.
        _farm.RestartLater(Game.AskNumber(() => River.MinutesToRace), "port.json");
        _farm.TakePicture("begun");
        // Tutorials lead the player to the race and start it.
        _farm.FollowTutorialsUntil(() => River.Race is { IsFlying: true });
        _farm.TakePicture("river");
        ChangeLanes();
        FinishRace();
    }

    public void Dispose() => _farm.Dispose();

    /// <summary>Moves the plane up by a drag of the mouse, and down again by a key.</summary>
    void ChangeLanes()
    {
        Game.Drag((700, 400), (700, 300));
        Game.WaitUntil(() => River.IsPlaneInUpperLane);
        _farm.TakePicture("upper-lane");
        Game.PressKey("Down");
    }

    /// <summary>Waits until the plane has reached the end of the river, and closes the screen with the result.</summary>
    void FinishRace()
    {
        Game.WaitUntil(() => Screens.Top is PlaneMiniGameWinScreen && TutorialSystem.active);
        _farm.FollowTutorialsUntil(() => !TutorialSystem.active);
        _farm.TakePicture("home");
        Game.Click(() => Screens.MainButton);
        Game.WaitUntil(() => Screens.Top is MinigamesMainScreen { Score.Locked: false } && River.Event.Progress!.CurrentLevelIndex == 1);
        _farm.TakePicture("counted");
    }

    /// <summary>Finds objects of the race in the game. This code runs in the game's process, not in the test's.</summary>
    static class River
    {
        public static PlaneEventPromoBehaviour Event => PromoSystem.GameEvents.OfType<PlaneEventPromoBehaviour>().Single();

        /// <summary>The time until the event has been running for one hour, in minutes.</summary>
        public static int MinutesToRace =>
            (int)(GameData.All<PlaneEventData>().Single().NearestSchedule.startTime - GameTime.time).value / GameTime.MINUTE + 60;

        public static PlaneMiniGameScreen? Race => Screens.Top as PlaneMiniGameScreen;

        public static bool IsPlaneInUpperLane => Race is { Game.Plane.CoursePosition.Y: > 200 };
    }
}
