/*
 * Times one complete login to a local server. FirstLogin configures the shared logic, loads the
 * shipped pack, starts the server, sends it a login request and loads the profile from the reply,
 * while Report prints the time since the previous step. The steps build on each other and set
 * static state, so their order matters. Close stops the server and removes its data.
 */
using System.Diagnostics;
using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;
using Corvane.Modules;
using Corvane.Tests;

namespace Corvane.Bench;

/// <summary>Measures how long the shared logic takes from the start of a new process to the first login of a new player, without a remote server.</summary>
/// <remarks>The duration of each step is printed.</remarks>
[SimpleJob(RunStrategy.ColdStart, launchCount: 5, iterationCount: 1)]
public class LocalStart
{
    /// <summary>
    /// Each instance gets a new, empty folder, so the server finds no player from an earlier run,
    /// although the device id is the same.
    /// </summary>
    readonly string _folder = Directory.CreateTempSubdirectory("start").FullName;
    readonly Stopwatch _step = new();

    [Benchmark]
    public async Task FirstLogin()
    {
        _step.Start();
        SharedStartup.Run(new TestLog());
        LocalServerControllerBinding.DataFolder = _folder;
        var context = CorvaneSharedLogic.Initialize(new("1.0", "bench", 1, isRelease: true, isChina: false));
        await context.Configure();
        await context.InitContext();
        Report("context");

        var pack = GamePack.Open(new MemoryStream(ShippedConfiguration.Read()));
        var content = pack.Load();
        Report("content read");
        await context.LoadConfigs(content.Items, pack.ConfigHash, initGlobalData: true);
        Report("content loaded");

        var transport = await context.RunLocalServer();
        Report("server");

        var client = new ClientProfile();
        var request = new Status.AuthRequest { auth = Status.AuthData.Device("device") };
        await transport.Connect();
        await transport.Send(new()
        {
            Route = new(transport.slPackageId, request.service, request.module, request.name),
            Data = Serialization.Serialize(request).ToByteArray(),
        });
        var profile = (await transport.Receive())!.ProfileData!;
        Report("login");
        Profile.current = client;
        client.LoadFromServer(profile);
        Report("profile");
    }

    [GlobalCleanup]
    public async Task Close()
    {
        // The server stops first, because it could still be using files in the folder.
        await LocalServerControllerBinding.StopLocalServer();
        Directory.Delete(_folder, recursive: true);
    }

    void Report(string step)
    {
        Console.WriteLine($"// {step}: {_step.Elapsed.TotalMilliseconds:0} ms");
        // Restarting after the output keeps the time for printing out of the next step.
        _step.Restart();
    }
}
