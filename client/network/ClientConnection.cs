using Corvane.Gui;
using Corvane.Gui.Network;
using Corvane.Services;

namespace Corvane.Network;

/// <summary>The player's connection. It warns the player when the server is slow, and restarts the game if a lost connection can't be restored.</summary>
public sealed class ClientConnection : GameConnection
{
    // Two counters in the device's settings: lost connections, and those after which the game had to restart. Both are reported after the next login.
    const string ReconnectCounter = "reconnectCounter", DialogCounter = "reconnectDialogCounter";

    /// <summary>The time at which the connection was lost, on <see cref="Clock.Now"/>.</summary>
    double _lostTime;

    bool _isOver;

    public ClientConnection(ITransportProtocol transport) : base(transport) => Watch().Forget();

    /// <summary>Whether the game restarts without a message when the connection is lost. True after the window was restored, until the next login.</summary>
    public bool AutoReconnect { get; private set; }

    /// <summary>Whether a message tells the player that the connection is lost. While it is open, <see cref="OnApplicationPause"/> doesn't reconnect.</summary>
    public bool LockNativeMessage { get; private set; }

    /// <summary>Whether the connection is lost and another login is in progress.</summary>
    public bool WaitReconnect { get; private set; }

    // Details for crash reports. The times are on Clock.Now.
    public int onApplicationPauseCount { get; private set; }
    public int onApplicationResumeCount { get; private set; }
    public double lastPauseTime { get; private set; }
    public double lastResumeTime { get; private set; }

    public bool StatisticsEstablished => !string.IsNullOrEmpty(transport.statisticsUrl);

    static TooltipOverlayCanvas Overlay => TooltipOverlayCanvas.Instance;

    public override Task Disconnect()
    {
        _isOver = true;
        return base.Disconnect();
    }

    /// <summary>Called when the window was minimised or restored. Reconnects after a long pause, because the server may have disconnected unnoticed.</summary>
    public async Task OnApplicationPause(bool paused)
    {
        Log($"OnApplicationPause {paused}, LockNativeMessage: {LockNativeMessage}");
        if (paused)
        {
            onApplicationPauseCount++;
            lastPauseTime = App.Clock.Now;
            return;
        }
        onApplicationResumeCount++;
        lastResumeTime = App.Clock.Now;
        if (LockNativeMessage)
            return;
        if (lastResumeTime - lastPauseTime > GlobalConfigs.Instance.MinimalSleepTimeoutForReconnect.value && CurrentState == State.Ready)
            await SilentDisconnect();
        AutoReconnect = true;
    }

    protected override void OnReconnect()
    {
        AutoReconnect = false;
        WaitReconnect = false;
        Overlay.HideLowWifi();
        var settings = App.Platform.Settings;
        int losses = settings.GetInt(ReconnectCounter);
        int dialogs = settings.GetInt(DialogCounter);
        if (losses == 0 && dialogs == 0)
            return;
        AnalyticsEvent.Reconnect(losses, dialogs).ClientTrack();
        settings.Set(ReconnectCounter, 0);
        settings.Set(DialogCounter, 0);
    }

    protected override void OnWaitReconnect()
    {
        WaitReconnect = true;
        _lostTime = App.Clock.Now;
        if (!Overlay.IsVisible)
            TrackUnstableConnection(reconnect: true).Forget();
    }

    protected override void TrackError(ErrorType errorCode, bool tryReconnect, string methodName)
    {
        if (errorCode != ErrorType.Disconnected)
        {
            AnalyticsEvent.Error(errorCode, tryReconnect, methodName).ClientTrack();
            return;
        }
        Increment(ReconnectCounter);
        if (!tryReconnect)
            Increment(DialogCounter);
    }

    protected override Task OnCriticalError(ErrorType errorType, SharedLogicException? error, Exception failure)
    {
        WaitReconnect = false;
        Overlay.HideLowWifi();
        return errorType switch
        {
            ErrorType.UpdateRequired => ScreenController.Instance.ShowForceUpdatePopup(),
            // Nearly all lower values mean that the connection was lost or the server isn't available at present.
            <= ErrorType.DataUpdate => RestartAfterLoss(),
            ErrorType.ConcurrentConnection => ScreenController.Instance.ShowConcurrentConnectionPopup(),
            _ => AskAndRestart(GlobalKeys.ClientExceptionTitle, GlobalKeys.ClientExceptionMessage, resetProfile: false),
        };
    }

    async Task RestartAfterLoss()
    {
        // If another instance of the game has taken over the folder with the farm, restart without asking, because the next start explains this to the player.
        bool isTaken = LocalServerControllerBinding.Failure is FolderInUseException;
        if (AutoReconnect || isTaken)
        {
            bool hasRestarted = await TryRestart(resetProfile: true);
            if (hasRestarted)
                return;
        }
        LockNativeMessage = true;
        // If the built-in server can't read or save the farm, a message about the internet connection would be wrong.
        if (LocalServerControllerBinding.Failure is { } cause && StorageFailure.Is(cause))
            await AskAndRestart(() => StorageFailure.Explain(cause), resetProfile: true);
        else
            await AskAndRestart(GlobalKeys.DisconnectTitle, GlobalKeys.DisconnectMessage, resetProfile: true);
        AutoReconnect = false;
        LockNativeMessage = false;
    }

    /// <summary>Shows a message until the player chooses to try again, then restarts the game.</summary>
    static Task AskAndRestart(LString title, LString message, bool resetProfile) => AskAndRestart(async () =>
    {
        bool tryAgain = false;
        while (!tryAgain)
            await Alert.AlertWithSupport(title, message, GlobalKeys.Tryagain, () => tryAgain = true);
    }, resetProfile);

    /// <summary>Shows a message with <paramref name="ask"/>, then restarts the game.</summary>
    /// <remarks>If the restart fails, both are repeated, because the player can remove the cause, such as a full disk.</remarks>
    static async Task AskAndRestart(Func<Task> ask, bool resetProfile)
    {
        bool hasRestarted = false;
        while (!hasRestarted)
        {
            await ask();
            hasRestarted = await TryRestart(resetProfile);
        }
    }

    /// <summary>Restarts the game.</summary>
    /// <returns>False if that has failed.</returns>
    static async Task<bool> TryRestart(bool resetProfile)
    {
        try
        {
            await GameRun.Restart(resetProfile, true);
            return true;
        }
        catch (Exception exception)
        {
            Engine.Log.Exception(exception);
            return false;
        }
    }

    /// <summary>Checks every second whether the server is slow, and warns the player. Uses real time, because game time stops without a connection.</summary>
    /// <remarks>Runs until <see cref="Disconnect"/> is called, even while no player is logged in.</remarks>
    async Task Watch()
    {
        while (true)
        {
            await Wait.RealSeconds(1);
            if (_isOver)
                return;
            // After a critical error, OnCriticalError shows a message or restarts the game, so the warning about a slow server isn't needed.
            if (WaitReconnect || CurrentState != State.Error)
                UpdateMark();
        }
    }

    void UpdateMark()
    {
        if (!WaitReconnect && RequestsCount == 0)
        {
            Overlay.HideLowWifi();
            return;
        }
        var configs = GlobalConfigs.Instance;
        var (start, patience) = WaitReconnect
            ? (_lostTime, configs.WifiLoaderReconnectTimeout)
            : (Requests.Min(request => request.Context().createTime), configs.WifiLoaderRequestTimeout);
        if (Overlay.IsVisible || App.Clock.Now - start <= patience.value)
            return;
        if (!WaitReconnect)
            TrackUnstableConnection(reconnect: false).Forget();
        Overlay.ShowLowWifi();
    }

    async Task TrackUnstableConnection(bool reconnect)
    {
        Log($"TrackUnstableConnection: {reconnect}");
        // Read before the ping, after which both may have changed.
        int requests = RequestsCount;
        var reachability = Analytics.InternetReachability;
        bool hasInternet = await WebUtils.HasInternetConnection();
        AnalyticsEvent.UnstableConnection(requests, reconnect, reachability, hasInternet).ClientTrack();
    }

    static void Increment(string counter) => App.Platform.Settings.Set(counter, App.Platform.Settings.GetInt(counter) + 1);
}
