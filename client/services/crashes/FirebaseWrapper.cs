using System.Globalization;
using Corvane.Network;

namespace Corvane.Services;

/// <summary>Sends exceptions to the crash service, with the log, the player and the state of the game.</summary>
/// <remarks>All methods return immediately. If the service isn't ready yet, it receives everything later, in the same order.</remarks>
public static class FirebaseWrapper
{
    /// <summary>The highest number of characters in a message. Longer messages lose their middle part.</summary>
    const int LongestMessage = 8192;

    /// <summary>Whether a message is being sent. Messages that the service logs meanwhile aren't sent, because each of them would cause another one.</summary>
    static readonly AsyncLocal<bool> IsTelling = new();

    static ICrashController? s_controller;

    /// <summary>Sets the service that receives the reports. Anything reported before this call is lost.</summary>
    public static void Init(ICrashController controller)
    {
        s_controller = controller;
        controller.Init();
    }

    /// <summary>Adds the player to all further reports. Called at each start of the game, after the login.</summary>
    public static void SetPlayer(string deviceId, string profileId, int level) => WhenReady(service =>
    {
        service.SetUserId(profileId);
        // The ID is masked, because anybody could log in as the player with it.
        service.SetCustomKey("DeviceId", Secrets.Mask(deviceId));
        SetLevel(level);
        service.SetCollectionEnabled(true);
        SetVersion();
        service.SetCustomKey("InternetType", Analytics.InternetReachability);
    });

    /// <summary>Adds the versions of the client and the server to all further reports.</summary>
    public static void SetVersion() => WhenReady(service =>
    {
        service.SetCustomKey("Client", AppVersion.App.GetFullVersion());
        service.SetCustomKey("Server", Connection.ServerVersion?.ShortName ?? "");
        service.SetCustomKey("IsCheat", AppVersion.App.IsCheats.ToString());
    });

    public static void SetSession(string id) => WhenReady(service => service.SetCustomKey("Session", id));

    public static void SetLevel(int level) => WhenReady(service => service.SetCustomKey("Level", ToText(level)));

    /// <summary>Reports that the client and the server have calculated different results.</summary>
    public static void Desync(string message) => WhenReady(service => Report(service, new DesyncException(message)));

    public static void Exception(Exception exception)
    {
        if (exception is not IApprovedException)
            WhenReady(service => Report(service, exception));
    }

    /// <summary>Adds a message of the log to the next report. Can be called from any thread.</summary>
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
            bool isReady = await service.WaitForInit();
            if (isReady)
                service.Log(message.Length <= LongestMessage ? message : $"{message[..(LongestMessage / 2)]}\n<SKIP>\n{message[^(LongestMessage / 2)..]}");
        }
        catch (Exception)
        {
            // Not logged, because each message that can't be sent would add another one to the log.
        }
    }

    static void WhenReady(Action<ICrashController> work)
    {
        if (s_controller is { } service)
            Run(service, work).Forget();
    }

    static async Task Run(ICrashController service, Action<ICrashController> work)
    {
        bool isReady = await service.WaitForInit();
        if (isReady)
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

    /// <summary>The exception in crash reports about different results of the client and the server. It is never thrown.</summary>
    public sealed class DesyncException(string message) : Exception(message);
}
