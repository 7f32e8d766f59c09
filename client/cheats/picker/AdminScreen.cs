using Corvane.Network;
using Corvane.Services;

namespace Cheats;

/// <summary>Lets developers choose the server and the player when the game starts.</summary>
public sealed class AdminScreen
{
    /// <summary>In English: "Go", "Servers", "All available servers", "Choose a server" and "Player". Automated tests look for the first three.</summary>
    const string StartLabel = "Погнали", ServersLabel = "Сервера", AllServersLabel = "Все доступные сервера",
        NoServerText = "<color=red>Выберите сервер</color>", PlayerLabel = "Профиль";

    readonly AppVersion _build;
    readonly TaskCompletionSource<AppVersion.ServerConfiguration> _result = new();
    readonly PlayerPicker _player = new();
    List<ServerVersionInfo> _servers = [];

    /// <summary>The selected server. Null if the server of the last start isn't available.</summary>
    ServerVersionInfo? _server;

    /// <summary>Whether the button that loads the servers again has its second label. Each click changes it, because automated tests expect that.</summary>
    bool _allServersList;

    /// <summary>Completes when the game can start with the selected player. Until then, the developer can't start it again.</summary>
    Task _applying = Task.CompletedTask;

    AdminScreen(AppVersion build, List<ServerVersionInfo> servers)
    {
        _build = build;
        SetServers(servers);
    }

    public static AdminScreen? Current { get; private set; }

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
    /// <param name="snapshot">A saved farm, or null. It is given to a new player instead of <paramref name="profile"/>, so that no other farm is lost.</param>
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
        gui.Text($"{_server?.ShortName ?? NoServerText}; {PlayerLabel} {_player.Name}");
        DrawStartButton(gui);
        using var scroll = gui.Scroll(0);
        DrawServers(gui);
        _player.Draw(gui, isRemote: _server is { IsRemote: true });
    }

    void DrawStartButton(DebugGui gui)
    {
        using var disabled = gui.Disabled(_server == null || !_applying.IsCompleted);
        if (!gui.Button(StartLabel) || _server is not { } server)
            return;
        _applying = ApplySettings(_player.GetProfile(server), server, _player.Farm);
        _applying.Forget();
    }

    void DrawServers(DebugGui gui)
    {
        gui.Separator();
        if (gui.Button(_allServersList ? AllServersLabel : ServersLabel))
        {
            _allServersList = !_allServersList;
            Refresh().Forget();
        }
        foreach (var server in _servers)
            if (gui.ChoiceButton($"{(server.IsValidConfig ? "" : "<color=red>!</color> ")}{server.Name}", server == _server))
                _server = server;
    }

    async Task Refresh() => SetServers(await _build.FetchServersList());

    /// <summary>Lists these servers, and selects the one of the last start.</summary>
    void SetServers(List<ServerVersionInfo> servers)
    {
        _servers = servers;
        _server = servers.Find(ProfilePrefs.Get().IsCurrent);
    }
}
