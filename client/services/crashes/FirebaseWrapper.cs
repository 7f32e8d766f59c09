using System.Globalization;
using Corvane.Network;

namespace Corvane.Services;

/// <summary>Tells the crash reporter what went wrong though the game goes on, who plays, and in what state the game is.</summary>
/// <remarks>Returns at once: what the service can't take yet follows when it is ready, in its order.</remarks>
public static class FirebaseWrapper
{
    /// <summary>Of a longer line only the beginning and the end are told, half of it each.</summary>
    const int LongestMessage = 8192;

    /// <summary>A line is being told. What the service itself logs meanwhile must not come back to it.</summary>
    static readonly AsyncLocal<bool> IsTelling = new();

    static ICrashController? s_controller;

    /// <summary>Installs a service. Until then nobody hears of anything.</summary>
    public static void Init(ICrashController controller)
    {
        s_controller = controller;
        controller.Init();
    }

    /// <summary>The player has logged in.</summary>
    public static void SetPlayer(string deviceId, string profileId, int level) => WhenReady(service =>
    {
        service.SetUserId(profileId);
        // Whoever knows the id itself could log in with it.
        service.SetCustomKey("DeviceId", Secrets.Mask(deviceId));
        SetLevel(level);
        service.SetCollectionEnabled(true);
        SetVersion();
        service.SetCustomKey("InternetType", Analytics.InternetReachability);
    });

    /// <summary>The server has been chosen.</summary>
    public static void SetVersion() => WhenReady(service =>
    {
        service.SetCustomKey("Client", AppVersion.App.GetFullVersion());
        service.SetCustomKey("Server", Connection.ServerVersion?.ShortName ?? "");
        service.SetCustomKey("IsCheat", AppVersion.App.IsCheats.ToString());
    });

    public static void SetSession(string id) => WhenReady(service => service.SetCustomKey("Session", id));

    public static void SetLevel(int level) => WhenReady(service => service.SetCustomKey("Level", ToText(level)));

    /// <summary>Client and server came to different results.</summary>
    public static void Desync(string message) => WhenReady(service => Report(service, new DesyncException(message)));

    public static void Exception(Exception exception)
    {
        if (exception is not IApprovedException)
            WhenReady(service => Report(service, exception));
    }

    /// <summary>A line of the game's log. Callable from any thread.</summary>
    public static void Log(string message)
    {
        if (s_controller is { } service && !IsTelling.Value)
            _ = Tell(service, message);
    }

    static async Task Tell(ICrashController service, string message)
    {
        IsTelling.Value = true;
        try
        {
            if (await service.WaitForInit())
                service.Log(message.Length <= LongestMessage ? message : $"{message[..(LongestMessage / 2)]}\n<SKIP>\n{message[^(LongestMessage / 2)..]}");
        }
        catch (Exception)
        {
            // Told to the log, this failure would come here again.
        }
    }

    static void WhenReady(Action<ICrashController> work)
    {
        if (s_controller is { } service)
            Run(service, work).Forget();
    }

    static async Task Run(ICrashController service, Action<ICrashController> work)
    {
        if (await service.WaitForInit())
            work(service);
    }

    static void Report(ICrashController service, Exception exception)
    {
        service.SetCustomKey("Desync", Connection.Current?.GetDesyncHistory() ?? "");
        service.SetCustomKey("InGameTime", TimeSpan.FromSeconds(App.Clock.Now).ToString("g", CultureInfo.InvariantCulture));
        if (Connection.Current is { } connection)
        {
            service.SetCustomKey("OnApplicationPause", ToText(connection.onApplicationPauseCount));
            service.SetCustomKey("OnApplicationResume", ToText(connection.onApplicationResumeCount));
            SetTimeSince("LastPauseTime", connection.lastPauseTime);
            SetTimeSince("LastResumeTime", connection.lastResumeTime);
            service.SetCustomKey("AverageRequestTime", ToText(connection.NetworkStats.requestInfo.averageValue));
            service.SetCustomKey("AverageSendTime", ToText(connection.NetworkStats.sendInfo.averageValue));
        }
        service.LogException(exception);

        void SetTimeSince(string key, double time)
        {
            if (time > 0)
                service.SetCustomKey(key, TimeSpan.FromSeconds(App.Clock.Now - time).ToString());
        }
    }

    static string ToText(float number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>Stands for a difference between client and server, which is no failure by itself.</summary>
    public sealed class DesyncException(string message) : Exception(message);
}
