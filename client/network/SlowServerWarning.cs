using Corvane.Gui;
using Corvane.Services;

namespace Corvane.Network;

/// <summary>Warns the player while the server is slow to respond or a lost connection isn't restored, and reports this to analytics.</summary>
sealed class SlowServerWarning
{
    readonly ClientConnection _connection;

    /// <summary>When the connection was lost, on <see cref="Clock.Now"/>.</summary>
    double _lostTime;

    public SlowServerWarning(ClientConnection connection)
    {
        _connection = connection;
        Watch().Forget();
    }

    static TooltipOverlayCanvas Overlay => TooltipOverlayCanvas.Instance;

    public void Hide() => Overlay.HideLowWifi();

    /// <summary>Called when the connection is lost, before the attempt to log in again. The player is only warned if that takes long.</summary>
    public void OnConnectionLost()
    {
        _lostTime = App.Clock.Now;
        // If the warning is already visible, its reason was reported, too.
        if (!Overlay.IsVisible)
            TrackUnstableConnection(reconnect: true).Forget();
    }

    /// <summary>Checks the connection every second, until it is closed. Uses real time, because game time stops without a connection.</summary>
    async Task Watch()
    {
        while (true)
        {
            await Wait.RealSeconds(1);
            // A new connection is also in this state, but it is opened immediately.
            if (_connection.CurrentState == GameConnection.State.Disconnected)
                return;
            if (_connection.WaitReconnect)
                CheckLogin();
            // If the game doesn't log in again after an error, it shows a message or restarts. Then no warning is needed.
            else if (_connection.CurrentState != GameConnection.State.Error)
                CheckRequests();
        }
    }

    /// <summary>Shows the warning if the new login takes too long. <see cref="OnConnectionLost"/> has already reported the lost connection.</summary>
    void CheckLogin()
    {
        if (App.Clock.Now - _lostTime > GlobalConfigs.Instance.WifiLoaderReconnectTimeout.value)
            Overlay.ShowLowWifi();
    }

    /// <summary>Shows the warning if the server hasn't responded to a request in time. It then stays until no request is left.</summary>
    void CheckRequests()
    {
        double? oldest = _connection.RequestsCount == 0 ? null : _connection.Requests.Min(request => request.Context().createTime);
        if (oldest == null)
            Hide();
        else if (App.Clock.Now - oldest > GlobalConfigs.Instance.WifiLoaderRequestTimeout.value && !Overlay.IsVisible)
        {
            TrackUnstableConnection(reconnect: false).Forget();
            Overlay.ShowLowWifi();
        }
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
