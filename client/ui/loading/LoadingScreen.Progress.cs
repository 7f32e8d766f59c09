namespace Corvane.Gui;

// The progress bar, the text that tells how much has been downloaded, and details for the support.
public sealed partial class LoadingScreen : IUpdate
{
    /// <summary>How quickly the bar approaches the actual progress, as a rate per second: during loading, and when only the bar isn't finished yet.</summary>
    const float DEFAULT_SPEED = 5, FINAL_SPEED = 500;

    static readonly Lkey<string, string> DownloadProgress = "Downloading update: [0] of [1]";

    readonly Bar loadingBar = new(Tone.Honey, 44);
    readonly Label downloadText = Lettering.Outlined("", 28);
    readonly Label infoText = SmallPrint(), loadingTag = SmallPrint();

    ILoadingProgressSource? source;
    float speed = DEFAULT_SPEED;
    string? innerId;

    /// <summary>The number of bytes to download altogether, and the smallest number of missing bytes so far. The total is 0 without a download.</summary>
    int bytesTotal, lastBytesRemaining;

    /// <summary>Returns the versions of the game and its server. The screen shows them for the support.</summary>
    public static Func<string> Version { get; set; } = () => "";

    /// <summary>The progress that the bar shows, from 0 to 1. The actual progress can be ahead of it.</summary>
    public float Shown => loadingBar.Value;

    float TargetProgress => source?.progress ?? 1;

    /// <summary>Shows the player's id next to the version, for the support.</summary>
    public void SetInnerId(string id) => innerId = id;

    /// <summary>Accelerates the bar and waits until it has reached the actual progress.</summary>
    public async Task WaitProgress()
    {
        speed = FINAL_SPEED;
        while (IsRunning && loadingBar.Value < TargetProgress)
            await Wait.NextFrame;
    }

    public void Update()
    {
        MoveBar();
        UpdateDownload(Bundler.GetLoadingBytesRemaining([]));
        UpdateInfo();
    }

    void StartProgress(ILoadingProgressSource newSource)
    {
        source = newSource;
        speed = DEFAULT_SPEED;
        loadingBar.Value = 0;
        UpdateInfo();
    }

    /// <summary>Moves the bar towards the actual progress, but never back.</summary>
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
        // The total isn't known in advance. If more data turns out to be necessary, the text begins again at 0. Otherwise, it never goes back.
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

    static Label SmallPrint() => Lettering.Plain("", 24, Color.Hex(0x33691E));
}
