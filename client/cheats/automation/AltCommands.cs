using System.Reflection;
using Cheats.Widgets;
using Corvane.Farm;
using Corvane.Network;
using Corvane.Services;
using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Cheats;

/// <summary>Commands with which automated tests control a running game. "AltVorn" stands for these tests.</summary>
/// <remarks>
/// The tests are loaded into the game's process and call the commands by name, on the main thread. Commands that take time return immediately,
/// and the log tells when they have succeeded or failed. The text of each attribute is the label of an example call in the list of <see cref="Help"/>.
/// </remarks>
public static partial class AltCommands
{
    /// <summary>The servers that were found at the last start.</summary>
    public static IReadOnlyList<ServerVersionInfo> CachedServers => AppVersion.App.Servers;

    /// <summary>Whether tests should click even while the screens are locked. Only the tests read this value.</summary>
    public static bool IgnoreEventSystemLock { get; private set; } = true;

    [AltVorn("Restart example")]
    public static void Restart()
    {
        Initialization.RestartGame(resetProfile: true, resetSession: true).Forget();
        Log("Restart");
    }

    [AltVorn("Move camera example")]
    public static void MoveCameraTo(float positionX, float positionY, float positionZ)
    {
        var position = new Vector3(positionX, positionY, positionZ);
        StartAndLog("Move camera", $"{position}", async () => await WorldController.Instance!.CameraController.MoveCameraTo(position));
    }

    [AltVorn("Add level example")]
    public static void LevelUp(int level) => AwardExperience(LevelCheats.GetNeedExpToLevel(level), "Add level", level);

    [AltVorn("Add XP example")]
    public static void AddExperience(int experience) => AwardExperience(experience, "Add XP", experience);

    [AltVorn("Add money example")]
    public static void AddMoney(int amount) => Send(new Cheat.Award { values = [ItemStack.Money(amount)] }, "Add money", amount);

    [AltVorn("Add cash example")]
    public static void AddCash(int amount) => Send(new Cheat.Award { values = [ItemStack.Cash(amount)] }, "Add cash", amount);

    [AltVorn("Add population example")]
    public static void AddPopulation(int amount) => Send(new Cheat.AddPopulation { value = amount }, "Add population", amount);

    [AltVorn("Add prosperity example")]
    public static void AddProsperity(int amount) => Send(new Cheat.AddProsperity { value = amount }, "Add prosperity", amount);

    /// <summary>Moves the game's clock forward. If the clock was frozen, it runs again.</summary>
    [AltVorn("Add time example")]
    public static void AdvanceTime(int minutes) =>
        Send(new Cheat.UpdateTimeDiff { diff = Status.InstanceReadonly.timeDiff + Duration.Minutes(minutes) }, "Add minutes", minutes);

    /// <param name="itemId">The item's id in the game data, which is a number. If it isn't one, the call fails.</param>
    [AltVorn("Drop item example")]
    public static void DropItem(string itemId, int amount)
    {
        var item = GameData.Get<GameItem>(Enum.Parse<ItemId>(itemId))!;
        StartAndLog("Drop item", $"{itemId}: {amount}", () => DropItemsCheats.AddItem(item, amount));
    }

    [AltVorn("Send to Slack example")]
    public static void SendToSlack(string playerName)
    {
        if (SlackUtils.IsEnabled)
            StartAndLog("Send message to slack", playerName, () => new BugReport(nick: playerName).Send());
        else
            Log("AppVersion.json has no chat for reports");
    }

    /// <summary>Changes the language.</summary>
    /// <param name="langISO">The code of the language. If the game doesn't have it, the default language is used.</param>
    [AltVorn("Set locale example")]
    public static void SetLocale(string langISO) => StartAndLog("Set locale", langISO, async () =>
    {
        Locale.SetLocale(GlobalConfigs.Instance.GetLocale(langISO)!);
        await new Status.UpdateSettings { langISO = langISO };
    });

    [AltVorn("Get allowed profiles info example")]
    public static string[] GetAllowedProfilesInfo() =>
        LogList("Return allowed profiles done", ProfilePrefs.Get().ProfilesList.Select(profile => profile.GetProfileName()));

    [AltVorn("Get allowed snapshots info example")]
    public static string[] GetAllowedSnapshotsInfo() => LogList("Return allowed snapshots done", Snapshot.GetAll().Select(snapshot => snapshot.ProfileName));

    [AltVorn("Get allowed server info example")]
    public static string[] GetAllowedServerInfo() => LogList("Return allowed servers done", CachedServers.Select(server => server.Name));

    /// <summary>Chooses the server and the player in the window that opens when the game starts.</summary>
    /// <param name="standName">A part of the server's name.</param>
    /// <param name="profileName">Part of a name in <see cref="GetAllowedProfilesInfo"/> or of a device ID. If null or unknown, a new player is created.</param>
    /// <param name="snapName">A part of a snapshot's name. The player then gets the farm of the snapshot.</param>
    /// <returns>"DONE", or an error message.</returns>
    [AltVorn("Set server example")]
    public static string SetServer(string standName, string? profileName = null, string? snapName = null)
    {
        if (AdminScreen.Current is not { } picker)
            return Log("ERROR: admin screen is not allowed :(");
        if (CachedServers.FirstOrDefault(server => Contains(server.Name, standName)) is not { } server)
            return Log($"ERROR: Server {standName} not found");
        var profile = ProfilePrefs.Get().ProfilesList.FirstOrDefault(known => Contains($"{known.GetProfileName()} {known.deviceId}", profileName))
            ?? ProfileInfo.NewProfile;
        var snapshot = Snapshot.GetAll().FirstOrDefault(stored => Contains(stored.ProfileName, snapName));
        picker.ApplySettings(profile.ToProfileConfig(), server, snapshot).Forget();
        Log("Admin screen setup settings done",
            $"StandName: {server.Name}\nBundle: {server.BundlesHash}\nProfile: {profile.GetProfileName()}\nSnapshot: {snapshot?.ToString() ?? "null"}");
        return "DONE";
    }

    /// <returns>A line for each command, such as <c>callStaticMethod('Cheats.AltCommands', 'AddMoney', …) # Add money example</c>.</returns>
    [AltVorn("Get help example")]
    public static string[] Help() => LogList("Return help info",
        from method in typeof(AltCommands).GetMethods()
        let command = method.GetCustomAttribute<AltVornAttribute>()
        where command != null
        select Describe(method, command));

    /// <summary>Returns the cell of an object on the farm.</summary>
    /// <param name="instanceId">The ID of the object in the player's map.</param>
    /// <returns>The first cell that the object covers, or null if no object has this ID.</returns>
    [AltVorn("Get Cell Position example")]
    public static Vector2Int? GetCellPosition(int instanceId)
    {
        if (GameScenePlayerMap.Get()?.GetEntity((SceneId)instanceId) is { } entity)
            return new(entity.RectInt.x, entity.RectInt.y);
        Log($"No object with instance id {instanceId}");
        return null;
    }

    /// <summary>Returns where a cell of the farm is on the screen, in pixels from the lower left corner of the window.</summary>
    [AltVorn("Get Screen Position example")]
    public static (float x, float y) GetScreenPosition(int screenCellX, int screenCellY)
    {
        var point = WorldController.Instance!.WorldToScreenPos(FieldSpace.ToWorld(new(screenCellX, screenCellY)));
        return (point.X, point.Y);
    }

    [AltVorn("Convert cell point to world position example")]
    public static (float x, float y, float z) CellToWorldPosition(int cellX, int cellY)
    {
        var position = FieldSpace.ToWorld(new(cellX, cellY));
        return (position.X, position.Y, position.Z);
    }

    [AltVorn("Skip tales example")]
    public static void SkipTales()
    {
        if (GameSceneTales.Get() is { ActiveTale: { } tale } tales)
            tales.CheatCompleteTaleActions([.. tale.TraverseNodes<TaleActionData>()]).Forget();
    }

    [AltVorn("True - ignore UI locks")]
    public static void SetUILockIgnore(bool ignore) => IgnoreEventSystemLock = ignore;

    /// <summary>Starts a command and returns immediately. Errors are logged.</summary>
    static void Start(Func<Task> command) => command().Forget();

    /// <summary>Starts a command and returns immediately. When the command has succeeded, logs a message with more text below it.</summary>
    static void StartAndLog(string message, string extra, Func<Task> command) => Start(async () =>
    {
        await command();
        Log(message, extra);
    });

    /// <summary>Starts a request and returns immediately. When it has succeeded, logs a message and a number, such as the amount that the player got.</summary>
    static void Send(Cheat.CheatRequest request, string message, int number) => StartAndLog(message, $"{number}", async () => await request);

    /// <summary>Gives the player experience, and then opens the screens for new levels. The message and the number are for the log.</summary>
    static void AwardExperience(int experience, string message, int number) => Start(async () =>
    {
        await new Cheat.Award { values = [ItemStack.Experience(experience)] };
        Log(message, $"{number}");
        AutoScreenSystem.TryShowScreens().Forget();
    });

    /// <summary>Returns an example call in the syntax of the test tool, which separates values and types with question marks.</summary>
    static string Describe(MethodInfo method, AltVornAttribute command)
    {
        var parameters = method.GetParameters();
        string values = string.Join('?', parameters.Select(GetExampleValue));
        string types = string.Join('?', parameters.Select(parameter => parameter.ParameterType.FullName));
        string assembly = typeof(AltCommands).Assembly.GetName().Name!;
        return $"callStaticMethod('{typeof(AltCommands)}', '{method.Name}', '{values}', '{types}', assembly='{assembly}') # {command.Description}";
    }

    /// <summary>Returns a parameter's default value. If that is null or missing, returns a text such as "some System.Int32".</summary>
    static string GetExampleValue(ParameterInfo parameter) =>
        $"{parameter.DefaultValue}" is { Length: > 0 } value ? value : $"some {parameter.ParameterType.FullName}";

    static bool Contains(string text, string? part) => part != null && text.Contains(part, StringComparison.OrdinalIgnoreCase);

    static string[] LogList(string message, IEnumerable<string> lines)
    {
        string[] all = [.. lines];
        Log(message, string.Concat(all.Select(line => $"{line}\n")));
        return all;
    }

    /// <summary>Logs a message, with more text below it, and returns the message.</summary>
    static string Log(string message, string extra = "")
    {
        Engine.Log.Info($"<b>AltVorn: {message}</b>{(extra == "" ? "" : $"\n{extra}")}");
        return message;
    }
}
