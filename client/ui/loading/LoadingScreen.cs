using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Covers everything while the game loads or the player travels. Its bar follows whatever loads, and never goes back.</summary>
/// <remarks>It belongs to whoever shows it first. Others who need it meanwhile only get a lock.</remarks>
public sealed class LoadingScreen : UIComponent, IUpdate, ILockable, IScreenSetup<(ILoadingProgressSource source, bool useDefaultLoader)>
{
    /// <summary>How fast the bar catches up, and how much faster when all is loaded: nobody wants to wait for it.</summary>
    const float DEFAULT_SPEED = 5, LastSpeedFactor = 100;

    /// <summary>Milliseconds of each frame for what loads. Behind this screen nobody sees a slow frame.</summary>
    const float LoadingBudget = 30;

    static readonly Lkey<string, string> DownloadProgress = "Downloading update: [0] of [1]";

    /// <summary>What stands along the way: picture, place and size. <c>LoadingArtStep</c> of the content build must know the pictures, too.</summary>
    static readonly (string Picture, float X, float Size)[]
        Street = [("appleTree", -850, 270), ("farmBarn", -570, 430), ("cherryTree", -305, 250), ("bakery", -30, 400), ("farmHouse2", 310, 420), ("feedMill", 610, 380), ("lemonTree", 850, 260)],
        Trail = [("kiteTree", -840, 330), ("oldWell", -570, 220), ("hydroplane1", -170, 430), ("picnicTable", 190, 220), ("lemonTreeGrowing1", 440, 240), ("kiteTree", 800, 380)];

    readonly CanvasGroup _group = new();
    readonly Panel defaultLoader = Scenery(Street), expeditionLoader = Scenery(Trail);
    readonly Bar loadingBar = new(Tone.Honey, 44) { Rect = { Anchor = Anchor.Bottom, Position = new(0, 96), Size = new(720, 44) } };
    readonly Label infoText = SmallPrint(), loadingTag = SmallPrint();
    readonly Label downloadText = Lettering.Outlined("", 28);
    readonly BubblesController.Bubble[] _people = [new("lisa", -545), new("ted", 545)];
    readonly BubblesController bubbles;
    readonly FadingView _lastView = new(CanvasOrder.Loading + 1);

    /// <summary>Tokens that an earlier run of the game left behind aren't among them.</summary>
    readonly List<LockInstance> _tokens = [];

    ILoadingProgressSource? source;
    float speed = DEFAULT_SPEED;

    /// <summary>While the screen is hidden it is none.</summary>
    float? prevPriority;

    string? innerId;
    int _shownPercent = -1;

    /// <summary>The most that all downloads together had to load, and the least that was left of it.</summary>
    int bytesTotal, lastBytesRemaining;

    public LoadingScreen()
    {
        var canvas = KitCanvas.Create();
        canvas.SortingOrder = CanvasOrder.Loading;
        bubbles = new(_people);
        downloadText.Rect.Anchor = Anchor.Bottom;
        downloadText.Rect.Position = new(0, 150);
        downloadText.Rect.Size = new(720, 40);
        With = [canvas, _group];
        Children =
        [
            new LoadingBackdrop(),
            defaultLoader,
            expeditionLoader,
            new TitleBoard("Corvane", 84, 620) { Rect = { Anchor = Anchor.Top, Position = new(0, -110) } },
            .. _people,
            loadingBar,
            downloadText,
            new Panel { With = [new Row { Gap = 14, Align = new(.5f) }], Rect = { Anchor = Anchor.Bottom, Position = new(0, 40), Size = new(720, 32) }, Children = [infoText, loadingTag] },
            _lastView,
        ];
        Object.Active = false;
    }

    /// <summary>It covers restarts, too.</summary>
    public static LoadingScreen Instance => ScreenController.Persistent<LoadingScreen>();

    /// <summary>Names the build and its server, for the support.</summary>
    public static Func<string> Version { get; set; } = () => "";

    public bool Locked => _tokens.Count > 0;

    /// <summary>What the bar shows, from 0 to 1.</summary>
    public float Shown => loadingBar.Value;

    /// <summary>Shows it until the result is disposed.</summary>
    /// <param name="source">What the bar follows.</param>
    /// <param name="useDefaultLoader">The town; else the way to an expedition.</param>
    /// <param name="screen">The one loading screen.</param>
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

    /// <summary>The first token that is released hides the screen, whoever holds others.</summary>
    void ILockable.Unlock(LockInstance token)
    {
        if (!_tokens.Contains(token))
            return;
        _tokens.Clear();
        Hide();
    }

    /// <summary>For a restart of the game: covers what is torn down, until the next start shows how far it is. Those who held the screen do so no more.</summary>
    public void Cover()
    {
        _tokens.Clear();
        Setup((new LoadingProgress(0), useDefaultLoader: true));
        Show();
    }

    /// <summary>From now on townspeople talk. Before, there are no texts.</summary>
    public void ShowHints()
    {
        if (!IsRunning || BubblesPhrases.instance is not { } phrases)
            return;
        StopRoutines();
        foreach (var person in _people)
            person.Object.Active = true;
        StartRoutine(bubbles.ShowingBubble(phrases));
    }

    /// <summary>Names the player beside the version, for the support.</summary>
    public void SetInnerId(string id) => innerId = id;

    /// <summary>Until the bar has reached the end.</summary>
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
        // The last bit is taken at once, so that the bar does arrive.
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
        // At launch there is no language yet.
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

    /// <summary>For the support, and hardly seen by others.</summary>
    static Label SmallPrint() => Lettering.Plain("", 24, Color.Hex(0x33691E));
}
