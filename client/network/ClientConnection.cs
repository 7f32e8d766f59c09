using Corvane.Gui;
using Corvane.Gui.Network;
using Corvane.Services;

namespace Corvane.Network;

/// <summary>The player's connection. If it is lost, it tries once to log in again. If that fails, the game restarts.</summary>
public sealed class ClientConnection : GameConnection
{
    readonly SlowServerWarning _warning;
    Recovery _recovery;

    public ClientConnection(ITransportProtocol transport) : base(transport) => _warning = new(this);

    /// <summary>What the client does at the moment because the connection is lost.</summary>
    enum Recovery { None, LogsInAgain, ShowsMessage }

    /// <summary>Whether the connection is lost and another login is in progress.</summary>
    public bool WaitReconnect => _recovery == Recovery.LogsInAgain;

    /// <summary>Whether a message tells the player that the connection is lost. The game restarts after it, so a pause no longer matters.</summary>
    public bool LockNativeMessage => _recovery == Recovery.ShowsMessage;

    /// <summary>Whether the game may restart without a message after a loss, because the player has returned to it since the last login.</summary>
    public bool AutoReconnect { get; private set; }

    // For crash reports: how often and when the window was minimised (pause) and restored (resume). The times are on Clock.Now.
    public int onApplicationPauseCount { get; private set; }
    public int onApplicationResumeCount { get; private set; }
    public double lastPauseTime { get; private set; }
    public double lastResumeTime { get; private set; }

    /// <summary>Whether analytics can be sent without a login, directly to the analytics service.</summary>
    public bool StatisticsEstablished => !string.IsNullOrEmpty(transport.statisticsUrl);

    public Task OnApplicationPause(bool paused)
    {
        Log($"OnApplicationPause {paused}, LockNativeMessage: {LockNativeMessage}");
        if (!paused)
            return OnResume();
        onApplicationPauseCount++;
        lastPauseTime = App.Clock.Now;
        return Task.CompletedTask;
    }

    protected override void OnWaitReconnect()
    {
        _recovery = Recovery.LogsInAgain;
        _warning.OnConnectionLost();
    }

    protected override void OnReconnect()
    {
        AutoReconnect = false;
        _recovery = Recovery.None;
        _warning.Hide();
        ConnectionLosses.Report();
    }

    protected override void TrackError(ErrorType errorCode, bool tryReconnect, string methodName)
    {
        if (errorCode == ErrorType.Disconnected)
            ConnectionLosses.Add(needsRestart: !tryReconnect);
        else
            AnalyticsEvent.Error(errorCode, tryReconnect, methodName).ClientTrack();
    }

    protected override Task OnCriticalError(ErrorType errorType, SharedLogicException? error, Exception failure)
    {
        _recovery = Recovery.None;
        _warning.Hide();
        return errorType switch
        {
            ErrorType.UpdateRequired => ScreenController.Instance.ShowForceUpdatePopup(),
            ErrorType.ConcurrentConnection => ScreenController.Instance.ShowConcurrentConnectionPopup(),
            // The protocol fixes the numbers of all errors. Up to this one, the connection is lost or the server refuses the login.
            <= ErrorType.DataUpdate => RestartAfterLoss(),
            _ => RestartQuestion.Ask(GlobalKeys.ClientExceptionTitle, GlobalKeys.ClientExceptionMessage, resetProfile: false),
        };
    }

    /// <summary>Opens a new connection if the window was minimised for a long time, because the server may have disconnected unnoticed.</summary>
    async Task OnResume()
    {
        onApplicationResumeCount++;
        lastResumeTime = App.Clock.Now;
        if (LockNativeMessage)
            return;
        bool isLong = lastResumeTime - lastPauseTime > GlobalConfigs.Instance.MinimalSleepTimeoutForReconnect.value;
        if (isLong && CurrentState == State.Ready)
            await SilentDisconnect();
        // The server may even disconnect during a short pause, and the game may notice it much later. The player needn't read a message about that.
        AutoReconnect = true;
    }

    /// <summary>Restarts the game, usually after a message. If the restart without a message fails, the message follows.</summary>
    async Task RestartAfterLoss()
    {
        // If another instance of the game has taken over the folder with the farm, the next start explains this to the player.
        bool isFolderTaken = LocalServerControllerBinding.Failure is FolderInUseException;
        if (AutoReconnect || isFolderTaken)
        {
            bool hasRestarted = await RestartQuestion.TryRestart(resetProfile: true);
            if (hasRestarted)
                return;
        }
        _recovery = Recovery.ShowsMessage;
        using var end = new Finally(() => (_recovery, AutoReconnect) = (Recovery.None, false));
        await RestartQuestion.AskAfterLoss();
    }
}
