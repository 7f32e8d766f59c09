using Corvane;
using Corvane.Contracts;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Services;

namespace Cheats;

/// <summary>Lets developers choose the server and the player when the game starts.</summary>
public sealed class AdminScreen
{
    readonly AppVersion _build;
    readonly TaskCompletionSource<AppVersion.ServerConfiguration> _result = new();
    List<ServerVersionInfo> _servers;
    ProfilePrefs _prefs = ProfilePrefs.Get();
    List<Snapshot> _snapshots = [.. Snapshot.GetAll()];

    /// <summary>The indexes of the selected server, player and snapshot, or -1. If neither a player nor a snapshot is selected, the typed ID is used.</summary>
    int _server, _profile, _snapshot = -1;

    /// <summary>Whether the button that refreshes the list of servers has its second label. The list is the same either way.</summary>
    bool _allServersList;

    string _typedId = "";
    int _idType;
    Task _applying = Task.CompletedTask;

    AdminScreen(AppVersion build, List<ServerVersionInfo> servers)
    {
        (_build, _servers) = (build, servers);
        _server = servers.FindIndex(_prefs.IsCurrent);
        _profile = _prefs.SelectedProfileIndex;
    }

    /// <summary>The window that is open, or null.</summary>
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
        using (gui.Disabled(_server < 0 || !_applying.IsCompleted))
            if (gui.Button("Погнали"))
            {
                _applying = Apply();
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
        for (int i = 0; i < _servers.Count; i++)
            if (gui.Button($"{(_servers[i].IsValidConfig ? "" : "<color=red>!</color> ")}{_servers[i].Name}", GetFill(i == _server)))
                _server = i;
    }

    void DrawProfiles(DebugGui gui)
    {
        gui.Separator();
        var profiles = _prefs.ProfilesList.ToList();
        for (int i = 0; i < profiles.Count; i++)
            if (gui.Button(profiles[i].GetProfileName(full: true), GetFill(i == _profile)))
                SelectProfile(i);
        using var row = gui.BeginHorizontalWithLabel("Id");
        if (gui.Field("", ref _typedId))
            SelectProfile(_typedId == "" ? _prefs.SelectedProfileIndex : -1);
        if (_server >= 0 && _servers[_server].IsRemote)
            gui.Choice("", ref _idType, Enum.GetNames<ProfileConfig.IdType>());
        if (gui.Button("Clear"))
            ClearProfiles();
    }

    void DrawSnapshots(DebugGui gui)
    {
        if (_snapshots.Count == 0)
            return;
        gui.Separator();
        for (int i = 0; i < _snapshots.Count; i++)
        {
            if (!gui.Button(_snapshots[i].ToString(), GetFill(i == _snapshot)))
                continue;
            if (i == _snapshot)
                SelectProfile(0);
            else
                SelectSnapshot(i);
        }
        if (!gui.Button("Remove snapshots"))
            return;
        Snapshot.RemoveAll();
        if (_snapshot >= 0)
            SelectProfile(0);
        _snapshots = [];
    }

    /// <summary>Selects a player instead of a snapshot. With -1, the typed ID is used.</summary>
    void SelectProfile(int index)
    {
        _profile = index;
        _snapshot = -1;
    }

    void SelectSnapshot(int index)
    {
        _profile = -1;
        _snapshot = index;
    }

    string Describe()
    {
        string server = _server < 0 ? "<color=red>Выберите сервер</color>" : _servers[_server].ShortName;
        string player = _snapshot >= 0 ? $"из снэпшота {_snapshots[_snapshot].ProfileName}"
            : _profile >= 0 ? _prefs.ProfilesList.ElementAt(_profile).GetProfileName()
            : _typedId;
        return $"{server}; Профиль {player}";
    }

    Task Apply()
    {
        var server = _servers[_server];
        var profile = _profile >= 0 ? _prefs.ProfilesList.ElementAt(_profile).ToProfileConfig()
            : _snapshot >= 0 ? ProfileConfig.RandomDevice
            : new(_typedId, server.IsRemote ? (ProfileConfig.IdType)_idType : ProfileConfig.IdType.DeviceId);
        return ApplySettings(profile, server, _snapshots.ElementAtOrDefault(_snapshot));
    }

    async Task Refresh()
    {
        _servers = await _build.FetchServersList();
        _server = _servers.FindIndex(_prefs.IsCurrent);
    }

    /// <summary>Deletes all players in the list, and their farms on this device. Keeps only the player who logs in with the device's own ID.</summary>
    void ClearProfiles()
    {
        var accounts = (IdMapperStub)SharedLogicCore.Instance!.ServiceLocator!.Resolve<IIdMapperService>();
        LocalServerControllerBinding.DeleteProfiles(except: accounts.GetProfileIds(ProfileConfig.DefaultDeviceId));
        _prefs.ClearProfiles();
        _prefs = ProfilePrefs.Get();
        SelectProfile(_prefs.SelectedProfileIndex);
    }

    static Color? GetFill(bool isChosen) => isChosen ? Color.Hex(0x2C7A3A) : null;
}
