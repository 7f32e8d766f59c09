using Corvane.Gui;
using Corvane.Gui.Shell;

namespace Corvane.Story;

/// <summary>Hides the counters and buttons of the main screen during a tutorial, unless the current step needs them.</summary>
sealed class CounterVisibility
{
    /// <summary>How long the counters stay visible after a step needed them, in seconds. The next step may need them again.</summary>
    const float Stay = 2.5f;

    bool _areVisible = true;

    /// <summary>The time until which the counters stay visible, in seconds of <see cref="App.Clock"/>.</summary>
    double _stayUntil;

    /// <param name="targets">The objects that the current step highlights.</param>
    /// <param name="isFree">Whether the player can use everything, because no tutorial locks the screen.</param>
    /// <param name="isTextAbove">Whether the step's text is at the top of the screen. Counters that are no longer needed then disappear at once.</param>
    public void Update(List<SceneObject> targets, bool isFree, bool isTextAbove)
    {
        // Rewards fly to the counters.
        bool areNeeded = DropSystem.Active || targets.Exists(IsCounter);
        if (areNeeded)
            _stayUntil = App.Clock.Now + Stay;
        bool wereJustNeeded = App.Clock.Now < _stayUntil && !isTextAbove;
        bool areAllowed = isFree && (_areVisible || !IsInterlude);
        SetVisible(areNeeded || wereJustNeeded || areAllowed);
    }

    /// <summary>Whether the player uses a screen during a tutorial. Hidden counters don't reappear then, because the next step may hide them again.</summary>
    static bool IsInterlude => TutorialSystem.active && !ScreenController.Instance.IsScreen<MainScreen>();

    static bool IsCounter(SceneObject target) => MainScreen.Instance is { } main && target.Alive()?.IsBelow(main) == true;

    void SetVisible(bool visible)
    {
        if (visible == _areVisible)
            return;
        _areVisible = visible;
        MainScreen.Instance?.SetVisible(visible);
    }
}
