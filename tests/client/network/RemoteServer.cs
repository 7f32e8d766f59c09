using System.Diagnostics;

namespace Corvane.Client.Tests;

/// <summary>Runs a server in a second process. Until it is disposed, the game knows only this server.</summary>
/// <remarks>Start the test's app first. Before that, the game of another test may be running, and would connect to this server.</remarks>
sealed class RemoteServer : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("corvane-server-").FullName;
    readonly ClusterInfo[] _clusters = AppVersion.App.Clusters;
    readonly string _stand = AppVersion.App.DevStand;
    Process _process = null!;

    public RemoteServer() => Start();

    /// <summary>Aborts the connection to the client, without the usual closing handshake.</summary>
    public void CutOff() => _process.StandardInput.WriteLine();

    /// <summary>Kills the server, and starts it again with the same files at another address.</summary>
    public void KillAndStart()
    {
        Kill();
        Start();
    }

    public void Dispose()
    {
        (AppVersion.App.Clusters, AppVersion.App.DevStand) = (_clusters, _stand);
        Kill();
        Directory.Delete(_folder, recursive: true);
    }

    void Start()
    {
        _process = Process.Start(new ProcessStartInfo("dotnet", ["exec", typeof(ServerProgram).Assembly.Location, _folder])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;
        string announcement = _process.StandardOutput.ReadLine() ?? throw new InvalidOperationException("The server didn't start");
        (AppVersion.App.Clusters, AppVersion.App.DevStand) = ([new() { Type = ServerType.Remote, AnnounceURL = announcement }], "");
    }

    void Kill()
    {
        _process.Kill();
        _process.WaitForExit();
        _process.Dispose();
    }
}
