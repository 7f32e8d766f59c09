using System.Reflection;
using Cheats.Widgets;
using Corvane.Shell;
using Corvane.Story;

namespace Cheats;

/// <summary>Commands with which automated tests (AltVorn) control a running game.</summary>
/// <remarks>The tests call them by name, on the main thread. Commands that take time return at once. Most log a message when they have succeeded.</remarks>
public static partial class AltCommands
{
    /// <summary>Whether tests should click even while the screens are locked. Only the tests read this value.</summary>
    public static bool IgnoreEventSystemLock { get; private set; } = true;

    [AltVorn("Ignore UI locks", Description = "True - ignore UI locks")]
    public static void SetUILockIgnore(bool ignore) => IgnoreEventSystemLock = ignore;

    [AltVorn("Restart")]
    public static void Restart()
    {
        Initialization.RestartGame(resetProfile: true, resetSession: true).Forget();
        Log("Restart");
    }

    /// <summary>Moves the game's clock forward. If the clock was frozen, it first returns to the real time and runs again.</summary>
    [AltVorn("Add time")]
    public static void AdvanceTime(int minutes) =>
        Send(new Cheat.UpdateTimeDiff { diff = Status.InstanceReadonly.timeDiff + Duration.Minutes(minutes) }, "Add minutes", minutes);

    [AltVorn("Set locale")]
    public static void SetLocale(string langISO) => StartAndLog("Set locale", langISO, () => LocaleCheats.SetLocale(langISO));

    [AltVorn("Send to Slack")]
    public static void SendToSlack(string playerName)
    {
        if (SlackUtils.IsEnabled)
            StartAndLog("Send message to slack", playerName, () => new BugReport(nick: playerName).Send());
        else
            Log("AppVersion.json has no chat for reports");
    }

    [AltVorn("Skip tales")]
    public static void SkipTales()
    {
        if (GameSceneTales.Get() is { ActiveTale: { } tale } tales)
            tales.CheatCompleteTaleActions([.. tale.TraverseNodes<TaleActionData>()]).Forget();
    }

    /// <returns>An example call of each command, such as <c>callStaticMethod('Cheats.AltCommands', 'AddMoney', …) # Add money example</c>.</returns>
    [AltVorn("Get help")]
    public static string[] Help() => LogList("Return help info",
        from method in typeof(AltCommands).GetMethods()
        let command = method.GetCustomAttribute<AltVornAttribute>()
        where command != null
        select $"{GetExampleCall(method)} # {command.Description}");

    /// <summary>Returns a call in the syntax of the test tool, which separates values and types with question marks.</summary>
    static string GetExampleCall(MethodInfo method)
    {
        var parameters = method.GetParameters();
        string values = string.Join('?', parameters.Select(GetExampleValue));
        string types = string.Join('?', parameters.Select(parameter => parameter.ParameterType.FullName));
        string assembly = typeof(AltCommands).Assembly.GetName().Name!;
        return $"callStaticMethod('{typeof(AltCommands)}', '{method.Name}', '{values}', '{types}', assembly='{assembly}')";
    }

    /// <summary>Returns a parameter's default value. If that is null or missing, returns a text such as "some System.Int32".</summary>
    static string GetExampleValue(ParameterInfo parameter) =>
        $"{parameter.DefaultValue}" is { Length: > 0 } value ? value : $"some {parameter.ParameterType.FullName}";

    /// <summary>Starts a command and returns immediately. If the command fails, its error is logged.</summary>
    static void Start(Func<Task> command) => command().Forget();

    static void StartAndLog(string message, string details, Func<Task> command) => Start(async () =>
    {
        await command();
        Log(message, details);
    });

    static void Send(Cheat.CheatRequest request, string message, int amount) => StartAndLog(message, $"{amount}", async () => await request);

    static string[] LogList(string message, IEnumerable<string> lines)
    {
        string[] list = [.. lines];
        Log(message, string.Concat(list.Select(line => $"{line}\n")));
        return list;
    }

    static string Log(string message, string details = "")
    {
        string title = $"<b>AltVorn: {message}</b>";
        Engine.Log.Info(details == "" ? title : $"{title}\n{details}");
        return message;
    }
}
