namespace Corvane.Gui;

/// <summary>Covers the whole window while the game loads or the player travels to another map. The progress bar never moves back.</summary>
/// <remarks>If several callers show it at the same time, the first one determines its content, and the first one that is done hides it.</remarks>
public sealed class LoadingScreen : UIComponent, IUpdate, ILockable, IScreenSetup<(ILoadingProgressSource source, bool useDefaultLoader)>
{
    /// <summary>How quickly the bar approaches the actual progress, as a rate per second: during loading, and when only the bar isn't finished yet.</summary>
    const float DEFAULT_SPEED = 5, FinalSpeed = 500;

    /// <summary>The time for loading tasks in each frame, in milliseconds. It can be long, because slow frames aren't noticeable behind this screen.</summary>
    const float LoadingBudget = 30;

    static readonly Lkey<string, string> DownloadProgress = "Downloading update: [0] of [1]";

    readonly CanvasGroup group = new();

    /// <summary>The two foregrounds, of which one is visible.</summary>
    readonly Panel defaultLoader = LoadingScenery.Street(), expeditionLoader = LoadingScenery.Trail();

    readonly Bar loadingBar = new(Tone.Honey, 44);
    readonly Label infoText = SmallPrint(), loadingTag = SmallPrint();
    readonly Label downloadText = Lettering.Outlined("", 28);
    readonly BubblesController.Bubble[] people = [new("lisa", -545), new("ted", 545)];
    readonly BubblesController bubbles;
    readonly FadingView lastView = new(CanvasOrder.Loading + 1);

    /// <summary>The lock that all callers share, or null while the screen is hidden or shown for a restart.</summary>
    LockInstance? token;

    ILoadingProgressSource? source;
    float speed = DEFAULT_SPEED;

    /// <summary>The previous value of <see cref="App.TaskBudget"/>, or null while the screen is hidden.</summary>
    float? prevPriority;

    string? innerId;

    /// <summary>The number of bytes to download altogether, or 0 while nothing is downloaded.</summary>
    int bytesTotal;

    /// <summary>The smallest number of missing bytes so far. The download text uses it so that it never goes back.</summary>
    int lastBytesRemaining;

    public LoadingScreen()
    {
        const float BarWidth = 720;
        var canvas = KitCanvas.Create();
        canvas.SortingOrder = CanvasOrder.Loading;
        bubbles = new(people);
        With = [canvas, group];
        Children =
        [
            new LoadingBackdrop(),
            defaultLoader,
            expeditionLoader,
            new TitleBoard("Corvane", 84, 620).In(Anchor.Top, 110),
            .. people,
            loadingBar.Sized(BarWidth, 44).In(Anchor.Bottom, new(0, 0, 0, 96)),
            downloadText.Sized(BarWidth, 40).In(Anchor.Bottom, new(0, 0, 0, 150)),
            new Row { Gap = 14, Align = new(.5f), Children = [infoText, loadingTag] }.Sized(BarWidth, 32).In(Anchor.Bottom, new(0, 0, 0, 40)),
            lastView,
        ];
        Object.Active = false;
    }

    /// <summary>The only instance. It also stays visible during a restart.</summary>
    public static LoadingScreen Instance => ScreenController.Persistent<LoadingScreen>();

    /// <summary>Returns the versions of the game and its server. The screen shows them for the support.</summary>
    public static Func<string> Version { get; set; } = () => "";

    public bool Locked => token != null;

    /// <summary>The progress that the bar shows, from 0 to 1. The actual progress can be ahead of it.</summary>
    public float Shown => loadingBar.Value;

    float TargetProgress => source?.progress ?? 1;

    /// <summary>Shows the loading screen until the result is disposed.</summary>
    /// <param name="useDefaultLoader">True shows a street of the town, false the trail to an expedition.</param>
    public static LockInstance Show(ILoadingProgressSource source, bool useDefaultLoader, out LoadingScreen screen)
    {
        screen = Instance;
        if (!screen.Locked)
        {
            screen.Setup((source, useDefaultLoader));
            screen.Show();
        }
        return screen.Lock();
    }

    /// <summary>Chooses the foreground, empties the bar and hides the tips. Doesn't show the screen.</summary>
    public Task Setup((ILoadingProgressSource source, bool useDefaultLoader) data)
    {
        source = data.source;
        loadingBar.Value = 0;
        speed = DEFAULT_SPEED;
        StopRoutines();
        defaultLoader.Object.Active = data.useDefaultLoader;
        expeditionLoader.Object.Active = !data.useDefaultLoader;
        foreach (var person in people)
            person.Object.Active = false;
        UpdateInfo();
        return Task.CompletedTask;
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

    /// <summary>Shows the screen during a restart, until the next start shows its own progress. Callers that locked it earlier can no longer hide it.</summary>
    public void ShowForRestart()
    {
        token = null;
        Setup((new LoadingProgress(0), useDefaultLoader: true));
        Show();
    }

    /// <summary>Starts to show tips. Call this when the texts have been loaded.</summary>
    public void ShowHints()
    {
        if (!IsRunning || BubblesPhrases.instance is not { } phrases)
            return;
        StopRoutines();
        foreach (var person in people)
            person.Object.Active = true;
        StartRoutine(bubbles.ShowingBubble(phrases));
    }

    /// <summary>Shows the player's id next to the version, for the support.</summary>
    public void SetInnerId(string id) => innerId = id;

    /// <summary>Accelerates the bar and waits until it has reached the actual progress.</summary>
    public async Task WaitProgress()
    {
        speed = FinalSpeed;
        while (IsRunning && loadingBar.Value < TargetProgress)
            await Wait.NextFrame;
    }

    public void Update()
    {
        MoveBar();
        UpdateDownload(Bundler.GetLoadingBytesRemaining([]));
        UpdateInfo();
    }

    void MoveBar()
    {
        float left = TargetProgress - loadingBar.Value;
        float step = Math.Min(1, App.Clock.RealDelta * speed);
        // Without the last step, the bar would never quite reach the end.
        if (left > 0)
            loadingBar.Value += left > .001f ? left * step : left;
    }

    /// <param name="remaining">The number of bytes that are still missing. Not positive if nothing is downloaded or the number is unknown.</param>
    void UpdateDownload(int remaining)
    {
        downloadText.Object.Active = remaining > 0;
        if (remaining <= 0)
        {
            bytesTotal = 0;
            return;
        }
        // The total isn't known in advance. If more data turns out to be necessary, the download begins again at 0.
        if (remaining > bytesTotal)
            bytesTotal = lastBytesRemaining = remaining;
        lastBytesRemaining = Math.Min(lastBytesRemaining, remaining);
        downloadText.Text = DownloadProgress[SizeToString(bytesTotal - lastBytesRemaining), SizeToString(bytesTotal)].ToString();
    }

    static string SizeToString(int bytes) => BundlerUtils.SizeToString(bytes, "F0");

    void UpdateInfo()
    {
        // The language isn't known yet when the game starts.
        if (Locale.current != null)
            loadingBar.Text = GlobalKeys.Percentage[(int)MathF.Round(loadingBar.Value * 100)].ToString();
        loadingTag.Text = source?.tag ?? "";
        infoText.Text = $"{Version()} {innerId}";
    }

    void Show()
    {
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

    /// <summary>Creates an inconspicuous text with details for the support.</summary>
    static Label SmallPrint() => Lettering.Plain("", 24, Color.Hex(0x33691E));
}
