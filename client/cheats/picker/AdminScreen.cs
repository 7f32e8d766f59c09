using Corvane.Network;
using Corvane.Services;

namespace Cheats;

/// <summary>Lets developers choose the server and the player when the game starts.</summary>
public sealed class AdminScreen
{
    /// <summary>The labels of the buttons that start the game and load the servers again. Automated tests rely on them, so don't translate them.</summary>
    const string StartLabel = "Погнали", ServersLabel = "Сервера", AllServersLabel = "Все доступные сервера";

    static readonly Player NewPlayer = new ListedPlayer(ProfileInfo.NewProfile);

    readonly AppVersion _build;
    readonly TaskCompletionSource<AppVersion.ServerConfiguration> _result = new();
    readonly ProfilePrefs _prefs = ProfilePrefs.Get();
    List<ServerVersionInfo> _servers;
    List<Snapshot> _snapshots = [.. Snapshot.GetAll()];

    /// <summary>The selected server. Null if the server of the last start isn't available.</summary>
    ServerVersionInfo? _server;

    Player _player;
    string _typedId = "";
    int _typedIdType;

    /// <summary>Whether the button that loads the servers again has its second label. It does the same with both, but automated tests expect the change.</summary>
    bool _allServersList;

    /// <summary>Completes when the game can start with the selected player. Until then, the developer can't start it again.</summary>
    Task _applying = Task.CompletedTask;

    AdminScreen(AppVersion build, List<ServerVersionInfo> servers)
    {
        _build = build;
        _servers = servers;
        _server = servers.Find(_prefs.IsCurrent);
        _player = LastPlayer;
    }

    /// <summary>The open window, or null.</summary>
    public static AdminScreen? Current { get; private set; }

    ListedPlayer LastPlayer => new(_prefs.ProfilesList.ElementAt(_prefs.SelectedProfileIndex));

    /// <summary>Opens the window and waits until the developer has chosen.</summary>
    public static async Task<AppVersion.ServerConfiguration> Show(AppVersion build, List<ServerVersionInfo> servers)
    {
        var picker = new AdminScreen(build, servers);
        Current = picker;
        // Without this, a restart would wait until the developer has chosen.
        GameRun.Current.Own(() => picker._result.TrySetCanceled());
        using var end = new Finally(() => Current = null);
        using var panel = App.Debug.Add("Server", picker.Draw, screen => new(new(screen.X * .1f, screen.Y * .1f, screen.X * .8f, screen.Y * .8f)));
        return await picker._result.Task;
    }

    /// <summary>Closes the window and starts the game with this player.</summary>
    /// <param name="snapshot">A farm for a new player, who is then used instead of <paramref name="profile"/>, so that no other farm is replaced.</param>
    public async Task ApplySettings(ProfileConfig profile, ServerVersionInfo server, Snapshot? snapshot = null)
    {
        if (snapshot != null)
        {
            profile = ProfileConfig.RandomDevice;
            await snapshot.ApplyToProfile(profile, server);
        }
        _result.TrySetResult(new() { profile = profile, serverInfo = server, remoteBundles = server.IsRemote });
    }

    void Draw(DebugGui gui)
    {
        gui.Text($"{_server?.ShortName ?? "<color=red>Выберите сервер</color>"}; Профиль {_player.Name}");
        DrawStartButton(gui);
        using var scroll = gui.Scroll(0);
        DrawServers(gui);
        DrawProfiles(gui);
        DrawSnapshots(gui);
    }

    void DrawStartButton(DebugGui gui)
    {
        using var disabled = gui.Disabled(_server == null || !_applying.IsCompleted);
        if (!gui.Button(StartLabel))
            return;
        _applying = Apply(_server!);
        _applying.Forget();
    }

    Task Apply(ServerVersionInfo server) => _player switch
    {
        ListedPlayer listed => ApplySettings(listed.Profile.ToProfileConfig(), server),
        SnapshotPlayer restored => ApplySettings(ProfileConfig.RandomDevice, server, restored.Snapshot),
        // On remote servers, the developer also chooses what kind of ID it is.
        _ => ApplySettings(new(_typedId, server.IsRemote ? (ProfileConfig.IdType)_typedIdType : ProfileConfig.IdType.DeviceId), server),
    };

    void DrawServers(DebugGui gui)
    {
        gui.Separator();
        if (gui.Button(_allServersList ? AllServersLabel : ServersLabel))
        {
            _allServersList = !_allServersList;
            Refresh().Forget();
        }
        foreach (var server in _servers)
            if (DrawRow(gui, $"{(server.IsValidConfig ? "" : "<color=red>!</color> ")}{server.Name}", server == _server))
                _server = server;
    }

    /// <summary>Loads the servers again, and selects the server of the last start, as when the window opens.</summary>
    async Task Refresh()
    {
        _servers = await _build.FetchServersList();
        _server = _servers.Find(_prefs.IsCurrent);
    }

    void DrawProfiles(DebugGui gui)
    {
        gui.Separator();
        foreach (var player in _prefs.ProfilesList.Select(profile => new ListedPlayer(profile)))
            if (DrawRow(gui, player.Profile.GetProfileName(full: true), player == _player))
                _player = player;
        using var row = gui.BeginHorizontalWithLabel("Id");
        if (gui.Field("", ref _typedId))
            _player = _typedId == "" ? LastPlayer : new TypedPlayer(_typedId);
        if (_server is { IsRemote: true })
            gui.Choice("", ref _typedIdType, Enum.GetNames<ProfileConfig.IdType>());
        if (gui.Button("Clear"))
            ClearProfiles();
    }

    /// <summary>Deletes all players in the list, and their farms on this device. Keeps only the player who logs in with the device's own ID.</summary>
    void ClearProfiles()
    {
        LocalServerControllerBinding.DeleteProfiles(except: LocalServerControllerBinding.Accounts.GetProfileIds(ProfileConfig.DefaultDeviceId));
        _prefs.ClearProfiles();
        _player = LastPlayer;
    }

    /// <summary>Draws the saved farms. A second click on the selected one selects a new player without a saved farm.</summary>
    void DrawSnapshots(DebugGui gui)
    {
        if (_snapshots.Count == 0)
            return;
        gui.Separator();
        foreach (var snapshot in _snapshots)
        {
            var player = new SnapshotPlayer(snapshot);
            bool isSelected = player == _player;
            if (DrawRow(gui, snapshot.ToString(), isSelected))
                _player = isSelected ? NewPlayer : player;
        }
        if (!gui.Button("Remove snapshots"))
            return;
        Snapshot.RemoveAll();
        _snapshots = [];
        if (_player is SnapshotPlayer)
            _player = NewPlayer;
    }

    /// <summary>Draws a button that is green while its entry is selected.</summary>
    static bool DrawRow(DebugGui gui, string text, bool isSelected) => gui.Button(text, isSelected ? Color.Hex(0x2C7A3A) : null);

    /// <summary>A player with whom the game can start.</summary>
    abstract record Player(string Name);

    sealed record ListedPlayer(ProfileInfo Profile) : Player(Profile.GetProfileName());

    /// <summary>A new player, who gets a saved farm.</summary>
    sealed record SnapshotPlayer(Snapshot Snapshot) : Player($"из снэпшота {Snapshot.ProfileName}");

    /// <summary>The player whose ID the developer has typed.</summary>
    sealed record TypedPlayer(string Id) : Player(Id);
}
