using Corvane;
using Corvane.Contracts;
using Corvane.Network;
using Corvane.Services;

namespace Cheats;

/// <summary>Lets developers choose the server and the player when the game starts.</summary>
/// <remarks>
/// Automated tests find the buttons by their labels, so don't translate them. "Погнали" starts the game. "Сервера" and "Все доступные сервера"
/// load the list of servers again.
/// </remarks>
public sealed class AdminScreen
{
    readonly AppVersion _build;
    readonly TaskCompletionSource<AppVersion.ServerConfiguration> _result = new();
    List<ServerVersionInfo> _servers;
    ProfilePrefs _prefs = ProfilePrefs.Get();
    List<Snapshot> _snapshots = [.. Snapshot.GetAll()];

    /// <summary>The selected server. Null if the server of the last start isn't available.</summary>
    ServerVersionInfo? _server;

    Selection _selected;
    string _typedId = "";
    int _idType;

    /// <summary>Whether the button that refreshes the list of servers has its second label. The list is the same, but tests click both labels.</summary>
    bool _allServersList;

    Task _applying = Task.CompletedTask;

    AdminScreen(AppVersion build, List<ServerVersionInfo> servers)
    {
        _build = build;
        _servers = servers;
        _server = servers.Find(_prefs.IsCurrent);
        _selected = new(_prefs.SelectedProfileIndex);
    }

    /// <summary>The player with whom the game starts. If both values are null, the developer has typed the player's ID.</summary>
    /// <param name="Profile">The index of a player in the list. 0 is a new player.</param>
    /// <param name="Snapshot">The farm for a new player.</param>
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

    /// <summary>Saves the player and the server for the next start. Called at each start of the game, after the login.</summary>
    public static void SaveLogin()
    {
        if (!AppVersion.App.IsCheats || Connection.ServerVersion is not { } server)
            return;
        var status = Status.InstanceReadonly;
        ProfilePrefs.Get().SetCurrent(
            new()
            {
                deviceId = Connection.DeviceId ?? "",
                innerId = status.ShortId ?? "",
                profileId = Profile.current?.id ?? "",
                clusterName = server.ClusterName
            },
            server);
    }

    /// <summary>Closes the window and continues with this player. If there is a snapshot, a new player with the farm of the snapshot is used instead.</summary>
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
            if (gui.Button(profiles[i].GetProfileName(full: true), GetFill(i == _selected.Profile)))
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
                _selected = isSelected ? new(0) : new(null, snapshot);
        }
        if (!gui.Button("Remove snapshots"))
            return;
        Snapshot.RemoveAll();
        if (_selected.Snapshot != null)
            _selected = new(0);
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
        var accounts = (IdMapperStub)SharedLogicCore.Instance!.ServiceLocator!.Resolve<IIdMapperService>();
        LocalServerControllerBinding.DeleteProfiles(except: accounts.GetProfileIds(ProfileConfig.DefaultDeviceId));
        _prefs.ClearProfiles();
        _prefs = ProfilePrefs.Get();
        _selected = new(_prefs.SelectedProfileIndex);
    }

    static Color? GetFill(bool isChosen) => isChosen ? Color.Hex(0x2C7A3A) : null;
}
