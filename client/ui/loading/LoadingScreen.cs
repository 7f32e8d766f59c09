namespace Corvane.Gui;

/// <summary>Covers the whole window while the game loads or the player travels to another map.</summary>
/// <remarks>If several callers show it at the same time, the first one determines its content, and the first one that is done hides it.
/// The part Progress contains the bar and the texts below and above it.</remarks>
public sealed partial class LoadingScreen : UIComponent, ILockable, IScreenSetup<(ILoadingProgressSource source, bool useDefaultLoader)>
{
    /// <summary>The time for loading tasks in each frame, in milliseconds. It can be long, because slow frames aren't noticeable behind this screen.</summary>
    const float LoadingBudget = 30;

    readonly CanvasGroup group = new();
    readonly Panel defaultLoader = LoadingScenery.Street(), expeditionLoader = LoadingScenery.Trail();
    readonly Panel people;
    readonly BubblesController bubbles;
    readonly FadingView lastView = new(CanvasOrder.Loading + 1);

    /// <summary>The lock that all callers share, or null while the screen is hidden or shown for a restart.</summary>
    LockInstance? token;

    /// <summary>The previous value of <see cref="App.TaskBudget"/>, or null while the screen is hidden.</summary>
    float? prevPriority;

    public LoadingScreen()
    {
        const float BarWidth = 720;
        var canvas = KitCanvas.Create();
        canvas.SortingOrder = CanvasOrder.Loading;
        BubblesController.Bubble lisa = new("lisa", x: -545), ted = new("ted", x: 545);
        people = new Panel { Children = [lisa, ted] }.In(Anchor.Fill);
        bubbles = new(lisa, ted);
        With = [canvas, group];
        Children =
        [
            new LoadingBackdrop(),
            defaultLoader,
            expeditionLoader,
            new TitleBoard("Corvane", 84, 620).In(Anchor.Top, 110),
            people,
            loadingBar.Sized(BarWidth, 44).In(Anchor.Bottom, new(0, 0, 0, 96)),
            downloadText.Sized(BarWidth, 40).In(Anchor.Bottom, new(0, 0, 0, 150)),
            new Row { Gap = 14, Align = new(.5f), Children = [infoText, loadingTag] }.Sized(BarWidth, 32).In(Anchor.Bottom, new(0, 0, 0, 40)),
            lastView,
        ];
        Object.Active = false;
    }

    /// <summary>The only instance. It also stays visible during a restart.</summary>
    public static LoadingScreen Instance => ScreenController.Persistent<LoadingScreen>();

    public bool Locked => token != null;

    /// <summary>Shows the loading screen until the result is disposed.</summary>
    /// <param name="useDefaultLoader">True shows a street of the town, false the trail to an expedition.</param>
    public static LockInstance Show(ILoadingProgressSource source, bool useDefaultLoader, out LoadingScreen screen)
    {
        screen = Instance;
        if (!screen.Locked)
            screen.Show((source, useDefaultLoader));
        return screen.Lock();
    }

    /// <summary>Shows the screen during a restart, until the next start shows its own progress. Callers that locked it earlier can no longer hide it.</summary>
    public void ShowForRestart()
    {
        token = null;
        Show((new LoadingProgress(0), useDefaultLoader: true));
    }

    /// <summary>Chooses the foreground, empties the progress bar and hides the tips. Doesn't show the screen.</summary>
    public Task Setup((ILoadingProgressSource source, bool useDefaultLoader) data)
    {
        defaultLoader.Object.Active = data.useDefaultLoader;
        expeditionLoader.Object.Active = !data.useDefaultLoader;
        StopRoutines();
        people.Object.Active = false;
        StartProgress(data.source);
        return Task.CompletedTask;
    }

    /// <summary>Starts to show tips. Call this when the texts have been loaded.</summary>
    public void ShowHints()
    {
        if (!IsRunning || BubblesPhrases.instance is not { } phrases)
            return;
        StopRoutines();
        people.Object.Active = true;
        StartRoutine(bubbles.ShowingBubble(phrases));
    }

    /// <summary>Returns the lock that hides the screen when it is disposed. To show the screen, call the static method Show instead.</summary>
    public LockInstance Lock() => token ??= new(this);

    void ILockable.Unlock(LockInstance ended)
    {
        // A restart has already taken the screen from the callers that showed it before.
        if (ended != token)
            return;
        token = null;
        Hide();
    }

    void Show((ILoadingProgressSource source, bool useDefaultLoader) data)
    {
        Setup(data);
        lastView.Fade(.2f);
        Object.Active = true;
        group.TakesPointers = true;
        group.FadeTo(1, 0).InRealTime();
        Cameras.Instance?.SetLoadingMode(true);
        // A restart can begin while the screen is already visible.
        prevPriority ??= App.TaskBudget;
        App.TaskBudget = Math.Max(App.TaskBudget, LoadingBudget);
    }

    void Hide()
    {
        Cameras.Instance?.SetLoadingMode(false);
        App.TaskBudget = prevPriority ?? App.TaskBudget;
        prevPriority = null;
        group.TakesPointers = false;
        group.FadeTo(0, .35f).InRealTime().OnEnd(completed => Object.Active &= !completed);
    }
}
