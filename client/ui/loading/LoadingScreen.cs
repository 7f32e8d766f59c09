namespace Corvane.Gui;

/// <summary>Covers the whole window while the game loads or the player travels to another map.</summary>
/// <remarks>This part shows and hides the screen. Its content is in the parts Scenery and Progress.</remarks>
public sealed partial class LoadingScreen : UIComponent, ILockable
{
    /// <summary>The time for loading tasks in each frame, in milliseconds. It can be long, because slow frames aren't noticeable behind this screen.</summary>
    const float LoadingBudget = 30;

    /// <summary>The usual value of <see cref="App.TaskBudget"/>, which applies while the screen is hidden.</summary>
    readonly float prevPriority = App.TaskBudget;

    readonly CanvasGroup group = new();
    readonly FadingView lastView = new(CanvasOrder.Loading + 1);

    /// <summary>The lock that hides the screen when it is disposed. Null while the screen is hidden, and during a restart.</summary>
    LockInstance? token;

    /// <summary>The only instance. It also stays visible during a restart.</summary>
    public static LoadingScreen Instance => ScreenController.Persistent<LoadingScreen>();

    public bool Locked => token != null;

    /// <summary>Shows the screen until the result is disposed. If another lock already shows it, ignores the parameters and returns that lock.</summary>
    /// <param name="useDefaultLoader">True shows a street of the town, false the trail to an expedition.</param>
    public static LockInstance Show(ILoadingProgressSource source, bool useDefaultLoader, out LoadingScreen screen)
    {
        screen = Instance;
        if (!screen.Locked)
            screen.Show(source, useDefaultLoader);
        return screen.Lock();
    }

    /// <summary>Shows the screen during a restart. The next start shows its own progress and hides the screen. Earlier locks can no longer hide it.</summary>
    public void ShowForRestart()
    {
        token = null;
        Show(new LoadingProgress(0), useDefaultLoader: true);
    }

    /// <summary>Returns the lock that hides the screen when it is disposed. To show the screen, call the static method Show instead.</summary>
    public LockInstance Lock() => token ??= new(this);

    void ILockable.Unlock(LockInstance ended)
    {
        if (ended != token)
            return;
        token = null;
        Hide();
    }

    void Show(ILoadingProgressSource newSource, bool useDefaultLoader)
    {
        Setup((newSource, useDefaultLoader));
        lastView.Fade(.2f);
        Object.Active = true;
        group.TakesPointers = true;
        group.FadeTo(1, 0).InRealTime();
        Cameras.Instance?.SetLoadingMode(true);
        App.TaskBudget = Math.Max(prevPriority, LoadingBudget);
    }

    void Hide()
    {
        Cameras.Instance?.SetLoadingMode(false);
        App.TaskBudget = prevPriority;
        group.TakesPointers = false;
        group.FadeTo(0, .35f).InRealTime().OnEnd(completed => Object.Active &= !completed);
    }
}
