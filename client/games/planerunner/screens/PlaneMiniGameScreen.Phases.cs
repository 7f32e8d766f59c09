using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

// Handles the steering and advances the race through its phases: from ShowsHint through WaitsForPress to Flies. After an interruption, it returns to one of
// the last two. Crashes, the close button, the finish and tutorials change the phase, too. They are in other parts of the class.
public sealed partial class PlaneMiniGameScreen
{
    /// <summary>The instruction before the start.</summary>
    static readonly Lkey SwipeToContinue = ("UI.PlaneMiniGameScreen.SwipeForStart", "Click to start");

    /// <summary>The instruction after an interruption, such as a video.</summary>
    static readonly Lkey SwipeToContinueAds = ("UI.Swipe.Monetization", "Click to fly on");

    /// <summary>How long the hint about double points is shown, in seconds.</summary>
    const float x2HintDelay = 1.6f;

    Phase _phase;

    /// <summary>What happens on the screen. The race only advances in <see cref="Flies"/>.</summary>
    enum Phase
    {
        /// <summary>The hint about double points is shown before the race. A press ends it.</summary>
        ShowsHint,

        /// <summary>The next press starts or continues the race.</summary>
        WaitsForPress,
        Flies,

        /// <summary>A tutorial has paused the race, and reacts to the steering instead of the plane.</summary>
        Tutorial,

        /// <summary>The race is interrupted or over: after a crash, at the finish or behind a popup.</summary>
        Interrupted,
    }

    /// <summary>Whether the plane is flying, or will go on by itself after a tutorial.</summary>
    public bool IsFlying => _phase is Phase.Flies or Phase.Tutorial;

    public bool IsWaiting => _phase == Phase.WaitsForPress;

    public void Update()
    {
        if (_game is not { } game)
            return;
        // The player can't steer while a message box is open, so the race is paused.
        if (MobileNative.IsAsking)
            Hold();
        else if (active && !Locked)
            Steering.ReadKeys();
        UpdateDebugView(game);
        if (_phase != Phase.Tutorial)
            game.RaceData.performanceData.MeasurePerformance(App.Clock.RealDelta);
        if (_phase != Phase.Flies)
            return;
        Steering.ChangeLane(game);
        game.OnUpdate(App.Clock.Delta);
        ShowProgress();
    }

    /// <summary>Asks the player to start the race. If the previous race was won, first shows the hint that this one gives double points.</summary>
    async Task ShowHints()
    {
        var game = Game;
        if (game.RaceData.lastWon)
            await AnnounceDoublePoints();
        // During the wait, the player may have left this race.
        if (_game != game || _phase == Phase.Interrupted)
            return;
        AskToBegin();
        PlaneMiniGameTutorial.StartControl(this).Forget();
        // If that has started a tutorial, its character gives the same instruction as the text.
        if (TutorialSystem.active)
            _hud.HideInstruction();
    }

    async Task AnnounceDoublePoints()
    {
        _hud.AnnounceDoublePoints();
        double end = App.Clock.Now + x2HintDelay;
        while (_phase == Phase.ShowsHint && App.Clock.Now < end)
            await 0f;
    }

    /// <summary>Pauses the race, and asks the player for the press that starts or continues it.</summary>
    void AskToBegin()
    {
        Game.Pause();
        _phase = Phase.WaitsForPress;
        var plane = Game.Plane.CoursePosition;
        bool hasStarted = plane.X > 0;
        _hud.Instruct(hasStarted ? SwipeToContinueAds : SwipeToContinue, plane);
    }

    void Begin()
    {
        Steering.Reset();
        _hud.HideInstruction();
        _phase = Phase.Flies;
        Game.Continue();
    }

    /// <summary>Stops the plane until the player presses again. Called when the player leaves the window, and while a message box is open.</summary>
    void Hold()
    {
        if (_phase == Phase.Flies)
            AskToBegin();
    }

    /// <summary>Ends the hint, or starts or continues the race, if one of them waits for a press.</summary>
    /// <returns>Whether the player can also steer with this press, by dragging on. The press that starts the race doesn't steer.</returns>
    bool OnPress()
    {
        bool canSteer = IsFlying;
        if (_phase == Phase.ShowsHint)
            // Ends the hint. In the next frame, ShowHints asks for the press that starts the race.
            _phase = Phase.WaitsForPress;
        else if (_phase == Phase.WaitsForPress)
            Begin();
        return canSteer;
    }

    /// <summary>Handles steering: a drag or an arrow key.</summary>
    /// <param name="step">-1 is one lane up, 1 is one lane down.</param>
    /// <returns>Whether the plane should change lanes.</returns>
    bool OnPull(int step)
    {
        if (_phase == Phase.Flies)
            return true;
        if (_phase == Phase.Tutorial)
            // The tutorial may be waiting for this. For tutorials, up is positive.
            SwipeDir = -step;
        else
            // Arrow keys also do what a press does, for example start the race.
            OnPress();
        return false;
    }
}
