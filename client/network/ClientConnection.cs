using Corvane.Gui;
using Corvane.Gui.Network;
using Corvane.Services;

namespace Corvane.Network;

/// <summary>The player's connection. It warns the player when the server is slow, and restarts the game if a lost connection can't be restored.</summary>
/// <remarks>
/// After a loss, <see cref="GameConnection"/> tries once to log in again (<see cref="WaitReconnect"/>). If that fails, the game restarts: immediately if
/// the window was just restored (<see cref="AutoReconnect"/>), otherwise after a message (<see cref="LockNativeMessage"/>).
/// </remarks>
public sealed class ClientConnection : GameConnection
{
    // Two counters in the device's settings: lost connections, and those after which the game had to restart. Both are reported after the next login.
    const string ReconnectCounter = "reconnectCounter", DialogCounter = "reconnectDialogCounter";

    /// <summary>The time at which the connection was lost, on <see cref="Clock.Now"/>.</summary>
    double _lostTime;

    /// <summary>Whether <see cref="Disconnect"/> was called.</summary>
    bool _isOver;

    public ClientConnection(ITransportProtocol transport) : base(transport) => Watch().Forget();

    /// <summary>Whether the game restarts without a message when the connection is lost. True after the window was restored, until the next login.</summary>
    public bool AutoReconnect { get; private set; }

    /// <summary>Whether a message tells the player that the connection is lost. While it is open, <see cref="OnApplicationPause"/> doesn't reconnect.</summary>
    public bool LockNativeMessage { get; private set; }

    /// <summary>Whether the connection is lost and another login is in progress.</summary>
    public bool WaitReconnect { get; private set; }

    // Crash reports contain how often and when the window was minimised (pause) and restored (resume). The times are on Clock.Now.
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
            ErrorType.ConcurrentConnection => ScreenController.Instance.ShowConcurrentConnectionPopup(),
            // The protocol fixes the numbers of all errors. Up to this one, nearly all mean that the connection was lost or the server isn't available.
            <= ErrorType.DataUpdate => RestartAfterLoss(),
            _ => RestartQuestion.Ask(GlobalKeys.ClientExceptionTitle, GlobalKeys.ClientExceptionMessage, resetProfile: false),
        };
    }

    async Task RestartAfterLoss()
    {
        // If another instance of the game has taken over the folder with the farm, restart without asking, because the next start explains this to the player.
        bool isTaken = LocalServerControllerBinding.Failure is FolderInUseException;
        if (AutoReconnect || isTaken)
        {
            bool hasRestarted = await RestartQuestion.TryRestart(resetProfile: true);
            if (hasRestarted)
                return;
        }
        LockNativeMessage = true;
        await RestartQuestion.AskAfterLoss();
        AutoReconnect = false;
        LockNativeMessage = false;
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
