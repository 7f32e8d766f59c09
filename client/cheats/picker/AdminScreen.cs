using Corvane;
using Corvane.Network;
using Corvane.Services;

namespace Cheats;

/// <summary>Lets developers choose the server and the player when the game starts.</summary>
/// <remarks>
/// Automated tests find the buttons by their labels, so don't translate them. "Погнали" starts the game. "Сервера" loads the list of servers again,
/// and is then called "Все доступные сервера" until the next click, which does the same.
/// </remarks>
public sealed class AdminScreen
{
    /// <summary>The index of the entry for a new player in the list of players.</summary>
    const int NewPlayer = 0;

    readonly AppVersion _build;
    readonly TaskCompletionSource<AppVersion.ServerConfiguration> _result = new();
    readonly ProfilePrefs _prefs = ProfilePrefs.Get();
    List<ServerVersionInfo> _servers;
    List<Snapshot> _snapshots = [.. Snapshot.GetAll()];

    /// <summary>The selected server. Null if the server of the last start isn't available.</summary>
    ServerVersionInfo? _server;

    Selection _selected;
    string _typedId = "";
    int _idType;

    /// <summary>Whether the button that loads the list of servers has its second label.</summary>
    bool _allServersList;

    Task _applying = Task.CompletedTask;

    AdminScreen(AppVersion build, List<ServerVersionInfo> servers)
    {
        _build = build;
        _servers = servers;
        _server = servers.Find(_prefs.IsCurrent);
        _selected = new(_prefs.SelectedProfileIndex);
    }

    /// <summary>The player who is logged in when the game starts.</summary>
    /// <param name="Profile">The player's index in the list. Null if the developer has typed an ID instead.</param>
    /// <param name="Snapshot">The saved farm for a new player. Null for an existing player.</param>
    readonly record struct Selection(int? Profile, Snapshot? Snapshot = null);

    public static AdminScreen? Current { get; private set; }

    /// <summary>Opens the window and waits until the developer has chosen.</summary>
    public static async Task<AppVersion.ServerConfiguration> Show(AppVersion build, List<ServerVersionInfo> servers)
    {
        var picker = new AdminScreen(build, servers);
        Current = picker;
        // Without this, a restart would wait until the developer has chosen.
        GameRun.Current.Own(() => picker._result.TrySetCanceled());
        try
        {
            using (App.Debug.Add("Server", picker.Draw, screen => new(new(screen.X * .1f, screen.Y * .1f, screen.X * .8f, screen.Y * .8f))))
                return await picker._result.Task;
        }
        finally
        {
            Current = null;
        }
    }

    /// <summary>Closes the window and continues with this player. A snapshot always gets a new player, so that it doesn't replace another farm.</summary>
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
        gui.Text(Describe());
        using (gui.Disabled(_server == null || !_applying.IsCompleted))
            if (gui.Button("Погнали"))
            {
                _applying = Apply(_server!);
                _applying.Forget();
            }
        using var scroll = gui.Scroll(0);
        DrawServers(gui);
        DrawProfiles(gui);
        DrawSnapshots(gui);
    }

    void DrawServers(DebugGui gui)
    {
        gui.Separator();
        if (gui.Button(_allServersList ? "Все доступные сервера" : "Сервера"))
        {
            _allServersList = !_allServersList;
            Refresh().Forget();
        }
        foreach (var server in _servers)
            if (gui.Button($"{(server.IsValidConfig ? "" : "<color=red>!</color> ")}{server.Name}", GetFill(server == _server)))
                _server = server;
    }

    void DrawProfiles(DebugGui gui)
    {
        gui.Separator();
        var profiles = _prefs.ProfilesList.ToList();
        for (int i = 0; i < profiles.Count; i++)
            if (gui.Button(profiles[i].GetProfileName(full: true), GetFill(_selected == new Selection(i))))
                _selected = new(i);
        using var row = gui.BeginHorizontalWithLabel("Id");
        if (gui.Field("", ref _typedId))
            _selected = new(_typedId == "" ? _prefs.SelectedProfileIndex : null);
        if (_server is { IsRemote: true })
            gui.Choice("", ref _idType, Enum.GetNames<ProfileConfig.IdType>());
        if (gui.Button("Clear"))
            ClearProfiles();
    }

    void DrawSnapshots(DebugGui gui)
    {
        if (_snapshots.Count == 0)
            return;
        gui.Separator();
        foreach (var snapshot in _snapshots)
        {
            bool isSelected = snapshot == _selected.Snapshot;
            if (gui.Button(snapshot.ToString(), GetFill(isSelected)))
                _selected = new(NewPlayer, isSelected ? null : snapshot);
        }
        if (!gui.Button("Remove snapshots"))
            return;
        Snapshot.RemoveAll();
        if (_selected.Snapshot != null)
            _selected = new(NewPlayer);
        _snapshots = [];
    }

    string Describe()
    {
        string server = _server?.ShortName ?? "<color=red>Выберите сервер</color>";
        string player = _selected switch
        {
            { Snapshot: { } snapshot } => $"из снэпшота {snapshot.ProfileName}",
            { Profile: { } index } => _prefs.ProfilesList.ElementAt(index).GetProfileName(),
            _ => _typedId,
        };
        return $"{server}; Профиль {player}";
    }

    Task Apply(ServerVersionInfo server)
    {
        var profile = _selected.Profile is { } index
            ? _prefs.ProfilesList.ElementAt(index).ToProfileConfig()
            : new(_typedId, server.IsRemote ? (ProfileConfig.IdType)_idType : ProfileConfig.IdType.DeviceId);
        return ApplySettings(profile, server, _selected.Snapshot);
    }

    async Task Refresh()
    {
        _servers = await _build.FetchServersList();
        _server = _servers.Find(_prefs.IsCurrent);
    }

    /// <summary>Deletes all players in the list, and their farms on this device. Keeps only the player who logs in with the device's own ID.</summary>
    void ClearProfiles()
    {
        LocalServerControllerBinding.DeleteProfiles(except: LocalServerControllerBinding.Accounts.GetProfileIds(ProfileConfig.DefaultDeviceId));
        _prefs.ClearProfiles();
        _selected = new(_prefs.SelectedProfileIndex);
    }

    static Color? GetFill(bool isChosen) => isChosen ? Color.Hex(0x2C7A3A) : null;
}
