using Corvane.Gui;
using Corvane.Gui.Network;
using Corvane.Services;

namespace Corvane.Network;

/// <summary>The player's connection: shows when it is slow, and when it is lost, starts the game anew from what the server stored.</summary>
public sealed class ClientConnection : GameConnection
{
    // Kept on the device until the next login can tell them: when the connection is lost, nobody hears of it.
    const string ReconnectCounter = "reconnectCounter", DialogCounter = "reconnectDialogCounter";

    /// <summary>When the connection was lost, by the app's clock.</summary>
    double _lostTime;

    bool _isOver;

    public ClientConnection(ITransportProtocol transport) : base(transport) => Watch().Forget();

    /// <summary>
    /// The player has just come back to the game, and a loss is no news: the game starts anew without asking. Until the
    /// next login.
    /// </summary>
    public bool AutoReconnect { get; private set; }

    /// <summary>The player reads that the connection is lost. Whatever happens to the window meanwhile changes nothing.</summary>
    public bool LockNativeMessage { get; private set; }

    /// <summary>The connection is lost, and another login is under way.</summary>
    public bool WaitReconnect { get; private set; }

    // For reports of crashes. The times are those of the app's clock.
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

    /// <summary>The window was minimised or restored. Meanwhile a server may have given up on the connection without a word.</summary>
    public async Task OnApplicationPause(bool paused)
    {
        Log($"OnApplicationPause {paused}, LockNativeMessage: {LockNativeMessage}");
        if (paused)
            (onApplicationPauseCount, lastPauseTime) = (onApplicationPauseCount + 1, App.Clock.Now);
        else
            (onApplicationResumeCount, lastResumeTime) = (onApplicationResumeCount + 1, App.Clock.Now);
        if (paused || LockNativeMessage)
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
        var (losses, dialogs) = (settings.GetInt(ReconnectCounter), settings.GetInt(DialogCounter));
        if (losses == 0 && dialogs == 0)
            return;
        AnalyticsEvent.Reconnect(losses, dialogs).ClientTrack();
        settings.Set(ReconnectCounter, 0);
        settings.Set(DialogCounter, 0);
    }

    protected override void OnWaitReconnect()
    {
        (WaitReconnect, _lostTime) = (true, App.Clock.Now);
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
        Count(ReconnectCounter);
        if (!tryReconnect)
            Count(DialogCounter);
    }

    protected override Task OnCriticalError(ErrorType errorType, SharedLogicException? error, Exception failure)
    {
        WaitReconnect = false;
        Overlay.HideLowWifi();
        return errorType switch
        {
            ErrorType.UpdateRequired => ScreenController.Instance.ShowForceUpdatePopup(),
            <= ErrorType.DataUpdate => RestartAfterLoss(),
            ErrorType.ConcurrentConnection => ScreenController.Instance.ShowConcurrentConnectionPopup(),
            _ => AskAndRestart(GlobalKeys.ClientExceptionTitle, GlobalKeys.ClientExceptionMessage, resetProfile: false),
        };
    }

    async Task RestartAfterLoss()
    {
        // Another game has taken the farm's folder while it was away. The next start has the words for it.
        bool isTaken = LocalServerControllerBinding.Failure is FolderInUseException;
        if ((AutoReconnect || isTaken) && await TryRestart(resetProfile: true))
            return;
        LockNativeMessage = true;
        // The server of this process is never lost for want of the internet.
        if (LocalServerControllerBinding.Failure is { } cause && StorageFailure.Is(cause))
            await AskAndRestart(() => StorageFailure.Tell(cause), resetProfile: true);
        else
            await AskAndRestart(GlobalKeys.DisconnectTitle, GlobalKeys.DisconnectMessage, resetProfile: true);
        AutoReconnect = false;
        LockNativeMessage = false;
    }

    /// <summary>Who asks for help reads the same again: without a connection there is no game to go back to.</summary>
    static Task AskAndRestart(LString title, LString message, bool resetProfile) => AskAndRestart(async () =>
    {
        bool tryAgain = false;
        while (!tryAgain)
            await Alert.AlertWithSupport(title, message, GlobalKeys.Tryagain, () => tryAgain = true);
    }, resetProfile);

    /// <summary>Goes on until it succeeds: what failed may be a full disk, which the player can make room on.</summary>
    static async Task AskAndRestart(Func<Task> ask, bool resetProfile)
    {
        do
            await ask();
        while (!await TryRestart(resetProfile));
    }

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

    /// <summary>Tells the player when the server takes long. By the app's clock: that of the game stands still while the server is away.</summary>
    async Task Watch()
    {
        while (true)
        {
            await Wait.RealSeconds(1);
            if (_isOver)
                return;
            // Else the player reads already that it is lost.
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
        var (requests, reachability) = (RequestsCount, Analytics.InternetReachability);
        bool hasInternet = await WebUtils.HasInternetConnection();
        AnalyticsEvent.UnstableConnection(requests, reconnect, reachability, hasInternet).ClientTrack();
    }

    static void Count(string counter) => App.Platform.Settings.Set(counter, App.Platform.Settings.GetInt(counter) + 1);
}
