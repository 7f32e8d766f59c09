using System.Diagnostics;

namespace Corvane.Client.Tests;

/// <summary>While it lives, this build knows one cluster: a second process on the same machine.</summary>
/// <remarks>Start the test's app first: until then another test's game may be running, and would look for servers here.</remarks>
sealed class RemoteServer : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("corvane-server-").FullName;
    readonly ClusterInfo[] _clusters = AppVersion.App.Clusters;
    readonly string _stand = AppVersion.App.DevStand;
    Process _process = null!;

    public RemoteServer() => Start();

    /// <summary>Ends the client's connection without a word.</summary>
    public void CutOff() => _process.StandardInput.WriteLine();

    /// <summary>Another process with the same files, at another address.</summary>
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
