using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

// The phases of a race. It goes through the first three. If it is paused or interrupted, it continues from the second or third one.
// Crashes, the close button, the finish and tutorials change the phase, too. They are in other parts of the class.
public sealed partial class PlaneMiniGameScreen
{
    static readonly Lkey SwipeToContinue = ("UI.PlaneMiniGameScreen.SwipeForStart", "Click to start"),
        SwipeToContinueAds = ("UI.Swipe.Monetization", "Click to fly on");

    /// <summary>How long the hint about double points is shown, in seconds.</summary>
    const float x2HintDelay = 1.6f;

    Phase _phase;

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

    /// <summary>Asks the player to start the race. If the previous race was won, first shows the hint that this one gives double points.</summary>
    async Task ShowHints()
    {
        var game = _game;
        if (_race.ServerResponse.LastGameWon)
        {
            _x2TextBox.Object.Active = true;
            _x2TextBox.Object.Scale = new(.4f);
            _x2TextBox.Object.ScaleTo(1, .35f, Ease.OutBack);
            double end = App.Clock.Now + x2HintDelay;
            while (_phase == Phase.ShowsHint && App.Clock.Now < end)
                await 0f;
        }
        // During the wait, the player may have left this race.
        if (_game != game || _phase == Phase.Interrupted)
            return;
        AskToBegin(SwipeToContinue);
        PlaneMiniGameTutorial.StartControl(this).Forget();
        // If that has started a tutorial, its character gives the same instruction as the text.
        _helpTextArea.Object.Active = !TutorialSystem.active;
    }

    void AskToBegin(Lkey words)
    {
        _x2TextBox.Object.Active = false;
        _helpText.Localized(words);
        // The text must not cover the lane of the plane.
        _helpTextArea.Rect.Position = new(0, _game!.Plane.CoursePosition.Y > 100 ? 0 : 202);
        // During a tutorial, a character gives the same instruction, so the text is hidden.
        _helpTextArea.Object.Active = !TutorialSystem.active;
        _helpTextArea.Pulse();
        _phase = Phase.WaitsForPress;
        Steering.Remember(0);
    }

    void Begin()
    {
        _helpTextArea.Object.Active = false;
        _phase = Phase.Flies;
        _game!.Continue();
    }

    /// <summary>Pauses the race until the player presses again. Called when the player leaves the window, and while a message box is open.</summary>
    void Hold()
    {
        if (_phase != Phase.Flies)
            return;
        _game!.Pause();
        AskToBegin(SwipeToContinueAds);
    }

    /// <summary>Ends the hint, or starts or continues the race, if one of them waits for a press.</summary>
    /// <returns>Whether the player can steer with this press. The press that starts the race doesn't steer.</returns>
    bool OnPress()
    {
        if (_phase is Phase.Flies or Phase.Tutorial)
            return true;
        if (_phase == Phase.ShowsHint)
            _phase = Phase.WaitsForPress;
        else if (_phase == Phase.WaitsForPress)
            Begin();
        return false;
    }

    /// <summary>Steers. If the race isn't running, an arrow key starts it, as a press does.</summary>
    /// <param name="step">-1 is one lane up, 1 is one lane down.</param>
    void OnPull(int step)
    {
        bool canSteer = OnPress();
        if (_phase == Phase.Tutorial)
            // The tutorial waits for this value, in which up is positive.
            SwipeDir = -step;
        else if (canSteer)
            Steering.Remember(step);
    }
}
