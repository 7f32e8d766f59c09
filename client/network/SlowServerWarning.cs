using Corvane.Gui;
using Corvane.Services;

namespace Corvane.Network;

/// <summary>Warns the player while the server is slow to respond or the connection is lost, and reports this to analytics.</summary>
sealed class SlowServerWarning
{
    readonly ClientConnection _connection;

    /// <summary>The time at which the connection was lost, on <see cref="Clock.Now"/>.</summary>
    double _lostTime;

    bool _isOver;

    public SlowServerWarning(ClientConnection connection)
    {
        _connection = connection;
        Watch().Forget();
    }

    static TooltipOverlayCanvas Overlay => TooltipOverlayCanvas.Instance;

    public void Stop() => _isOver = true;

    public void Hide() => Overlay.HideLowWifi();

    /// <summary>Called when the connection is lost, before the attempt to log in again. The player is only warned if that takes long.</summary>
    public void OnConnectionLost()
    {
        _lostTime = App.Clock.Now;
        if (!Overlay.IsVisible)
            TrackUnstableConnection(reconnect: true).Forget();
    }

    /// <summary>Checks the connection every second, even while no player is logged in. Uses real time, because game time stops without a connection.</summary>
    async Task Watch()
    {
        while (true)
        {
            await Wait.RealSeconds(1);
            if (_isOver)
                return;
            // After a critical error, the connection shows a message or restarts the game, so the warning isn't needed.
            if (_connection.WaitReconnect || _connection.CurrentState != GameConnection.State.Error)
                Update();
        }
    }

    void Update()
    {
        bool isLost = _connection.WaitReconnect;
        if (!isLost && _connection.RequestsCount == 0)
        {
            Hide();
            return;
        }
        var configs = GlobalConfigs.Instance;
        var (start, patience) = isLost
            ? (_lostTime, configs.WifiLoaderReconnectTimeout)
            : (_connection.Requests.Min(request => request.Context().createTime), configs.WifiLoaderRequestTimeout);
        if (Overlay.IsVisible || App.Clock.Now - start <= patience.value)
            return;
        // OnConnectionLost has already reported a lost connection.
        if (!isLost)
            TrackUnstableConnection(reconnect: false).Forget();
        Overlay.ShowLowWifi();
    }

    async Task TrackUnstableConnection(bool reconnect)
    {
        Log.Info($"[NET] <b>TrackUnstableConnection: {reconnect}</b>");
        // Read before the ping, after which both may have changed.
        int requests = _connection.RequestsCount;
        var reachability = Analytics.InternetReachability;
        bool hasInternet = await WebUtils.HasInternetConnection();
        AnalyticsEvent.UnstableConnection(requests, reconnect, reachability, hasInternet).ClientTrack();
    }
}
