using Corvane.Gui;
using Corvane.Gui.Shell;

namespace Corvane.Story;

/// <summary>Hides the counters and buttons of the main screen during a tutorial, unless the current step needs them.</summary>
sealed class CounterVisibility
{
    /// <summary>How long the counters stay visible after a step needed them, in seconds. The next step may need them again.</summary>
    const float Stay = 2.5f;

    bool _areHidden;

    /// <summary>The time until which the counters stay visible, in seconds of <see cref="App.Clock"/>.</summary>
    double _stayUntil;

    /// <summary>Whether the text of the step is at the top of the screen, where the counters are.</summary>
    public bool IsTextAbove { get; set; }

    /// <param name="isFree">Whether the player can use everything, because no tutorial locks the screen.</param>
    public void Update(List<SceneObject> targets, bool isFree)
    {
        bool areNeeded = DropSystem.Active || targets.Exists(IsCounter);
        if (areNeeded)
            _stayUntil = App.Clock.Now + Stay;
        bool wereJustNeeded = App.Clock.Now < _stayUntil && !IsTextAbove;
        Show(areNeeded || isFree && !IsInterlude || wereJustNeeded);
    }

    /// <summary>Whether the player is using a screen during a tutorial. The counters don't reappear then, because the next step may hide them again.</summary>
    bool IsInterlude => _areHidden && TutorialSystem.active && !ScreenController.Instance.IsScreen<MainScreen>();

    static bool IsCounter(SceneObject target) => MainScreen.Instance is { } main && target.Alive()?.IsBelow(main) == true;

    void Show(bool visible)
    {
        if (visible != _areHidden)
            return;
        _areHidden = !visible;
        MainScreen.Instance?.SetVisible(visible);
    }
}
