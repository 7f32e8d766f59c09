namespace Corvane.Gui;

/// <summary>Covers the whole window while the game loads or the player travels to another map. The progress bar never moves back.</summary>
/// <remarks>The first caller determines what the screen shows. If several callers lock it, the first one that releases its lock hides the screen.</remarks>
public sealed class LoadingScreen : UIComponent, IUpdate, ILockable, IScreenSetup<(ILoadingProgressSource source, bool useDefaultLoader)>
{
    /// <summary>How quickly the bar approaches the actual progress, and the factor by which it accelerates at the end of loading.</summary>
    const float DEFAULT_SPEED = 5, LastSpeedFactor = 100;

    /// <summary>The time for loading tasks in each frame, in milliseconds. It can be long, because slow frames aren't noticeable behind this screen.</summary>
    const float LoadingBudget = 30;

    static readonly Lkey<string, string> DownloadProgress = "Downloading update: [0] of [1]";

    /// <summary>The pictures in the foreground, with their horizontal positions and sizes in UI units.</summary>
    /// <remarks><c>LoadingArtStep</c> of the content build must list the same pictures.</remarks>
    static readonly (string Picture, float X, float Size)[]
        Street =
        [
            ("appleTree", -850, 270), ("farmBarn", -570, 430), ("cherryTree", -305, 250), ("bakery", -30, 400),
            ("farmHouse2", 310, 420), ("feedMill", 610, 380), ("lemonTree", 850, 260)
        ],
        Trail =
        [
            ("kiteTree", -840, 330), ("oldWell", -570, 220), ("hydroplane1", -170, 430),
            ("picnicTable", 190, 220), ("lemonTreeGrowing1", 440, 240), ("kiteTree", 800, 380)
        ];

    readonly CanvasGroup _group = new();
    readonly Panel defaultLoader = Scenery(Street), expeditionLoader = Scenery(Trail);
    readonly Bar loadingBar = new(Tone.Honey, 44) { Rect = { Anchor = Anchor.Bottom, Position = new(0, 96), Size = new(720, 44) } };
    readonly Label infoText = SmallPrint(), loadingTag = SmallPrint();
    readonly Label downloadText = Lettering.Outlined("", 28);
    readonly BubblesController.Bubble[] _people = [new("lisa", -545), new("ted", 545)];
    readonly BubblesController bubbles;
    readonly FadingView _lastView = new(CanvasOrder.Loading + 1);
    readonly List<LockInstance> _tokens = [];

    ILoadingProgressSource? source;
    float speed = DEFAULT_SPEED;

    /// <summary>The previous value of <see cref="App.TaskBudget"/>, or null while the screen is hidden.</summary>
    float? prevPriority;

    string? innerId;
    int _shownPercent = -1;

    /// <summary>The number of bytes to download altogether, and the number that is still missing.</summary>
    int bytesTotal, lastBytesRemaining;

    public LoadingScreen()
    {
        var canvas = KitCanvas.Create();
        canvas.SortingOrder = CanvasOrder.Loading;
        bubbles = new(_people);
        With = [canvas, _group];
        Children =
        [
            new LoadingBackdrop(),
            defaultLoader,
            expeditionLoader,
            new TitleBoard("Corvane", 84, 620) { Rect = { Anchor = Anchor.Top, Position = new(0, -110) } },
            .. _people,
            loadingBar,
            downloadText.Sized(720, 40).In(Anchor.Bottom, new(0, 0, 0, 150)),
            new Panel
            {
                With = [new Row { Gap = 14, Align = new(.5f) }],
                Rect = { Anchor = Anchor.Bottom, Position = new(0, 40), Size = new(720, 32) },
                Children = [infoText, loadingTag]
            },
            _lastView,
        ];
        Object.Active = false;
    }

    /// <summary>The only instance. It also stays visible during a restart.</summary>
    public static LoadingScreen Instance => ScreenController.Persistent<LoadingScreen>();

    /// <summary>Returns the versions of the game and its server. The screen shows them for the support.</summary>
    public static Func<string> Version { get; set; } = () => "";

    public bool Locked => _tokens.Count > 0;

    public float Shown => loadingBar.Value;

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

    public Task Setup((ILoadingProgressSource source, bool useDefaultLoader) data)
    {
        source = data.source;
        loadingBar.Value = 0;
        speed = DEFAULT_SPEED;
        StopRoutines();
        defaultLoader.Object.Active = data.useDefaultLoader;
        expeditionLoader.Object.Active = !data.useDefaultLoader;
        foreach (var person in _people)
            person.Object.Active = false;
        UpdateInfo();
        return Task.CompletedTask;
    }

    public LockInstance Lock()
    {
        var token = new LockInstance(this);
        _tokens.Add(token);
        return token;
    }

    /// <summary>Hides the screen and removes all locks, even if other callers still hold some.</summary>
    void ILockable.Unlock(LockInstance token)
    {
        if (!_tokens.Contains(token))
            return;
        _tokens.Clear();
        Hide();
    }

    /// <summary>Shows the screen during a restart, until the next start shows its own progress. Callers that locked it earlier can no longer hide it.</summary>
    public void ShowForRestart()
    {
        _tokens.Clear();
        Setup((new LoadingProgress(0), useDefaultLoader: true));
        Show();
    }

    /// <summary>Starts to show tips. Call this when the texts have been loaded.</summary>
    public void ShowHints()
    {
        if (!IsRunning || BubblesPhrases.instance is not { } phrases)
            return;
        StopRoutines();
        foreach (var person in _people)
            person.Object.Active = true;
        StartRoutine(bubbles.ShowingBubble(phrases));
    }

    /// <summary>Shows the player's id next to the version, for the support.</summary>
    public void SetInnerId(string id) => innerId = id;

    /// <summary>Accelerates the bar and waits until it has reached the actual progress.</summary>
    public async Task WaitProgress()
    {
        speed *= LastSpeedFactor;
        while (IsRunning && loadingBar.Value < (source?.progress ?? 1))
            await Wait.NextFrame;
    }

    public void Update()
    {
        float left = (source?.progress ?? 1) - loadingBar.Value;
        float step = Math.Min(1, App.Clock.RealDelta * speed);
        // Without this last step, the bar would never quite reach the end.
        if (left > 0)
            loadingBar.Value += left > .001f ? left * step : left;
        UpdateDownload(Bundler.GetLoadingBytesRemaining([]));
        UpdateInfo();
    }

    void UpdateDownload(int remaining)
    {
        downloadText.Object.Active = remaining > 0;
        if (remaining <= 0)
        {
            bytesTotal = 0;
            return;
        }
        if (remaining > bytesTotal)
            bytesTotal = lastBytesRemaining = remaining;
        lastBytesRemaining = Math.Min(lastBytesRemaining, remaining);
        downloadText.Text = DownloadProgress[SizeToString(bytesTotal - lastBytesRemaining), SizeToString(bytesTotal)].ToString();
    }

    static string SizeToString(int bytes) => BundlerUtils.SizeToString(bytes, "F0");

    void UpdateInfo()
    {
        int percent = (int)MathF.Round(loadingBar.Value * 100);
        // The language isn't known yet when the game starts.
        if (percent != _shownPercent && Locale.current != null)
            loadingBar.Text = GlobalKeys.Percentage[_shownPercent = percent].ToString();
        loadingTag.Text = source?.tag ?? "";
        infoText.Text = $"{Version()} {innerId}";
    }

    void Show()
    {
        _lastView.Fade(.2f);
        Object.Active = true;
        _group.TakesPointers = true;
        _group.FadeTo(1, 0).InRealTime();
        Cameras.Instance?.SetLoadingMode(true);
        prevPriority ??= App.TaskBudget;
        App.TaskBudget = Math.Max(App.TaskBudget, LoadingBudget);
    }

    void Hide()
    {
        Cameras.Instance?.SetLoadingMode(false);
        App.TaskBudget = prevPriority ?? App.TaskBudget;
        prevPriority = null;
        _group.TakesPointers = false;
        _group.FadeTo(0, .35f).InRealTime().OnEnd(completed => Object.Active &= !completed);
    }

    static Panel Scenery((string Picture, float X, float Size)[] things) => new()
    {
        Rect = { Anchor = Anchor.Fill, Margins = 0 },
        Children = [.. things.Select(thing =>
        {
            var picture = Icons.Image("loading-" + thing.Picture, thing.Size);
            picture.Rect.Anchor = Anchor.Bottom;
            picture.Rect.Position = new(thing.X, 290);
            return picture.Object;
        })],
    };

    /// <summary>Creates an inconspicuous text with details for the support.</summary>
    static Label SmallPrint() => Lettering.Plain("", 24, Color.Hex(0x33691E));
}
