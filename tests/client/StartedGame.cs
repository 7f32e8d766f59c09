using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>The whole game in the engine's test host, as a new player finds it.</summary>
sealed class StartedGame : IDisposable
{
    /// <summary>The services of the shared logic live as long as the process, and so does their folder.</summary>
    static readonly string DataFolder = Directory.CreateTempSubdirectory("corvane-test-").FullName;

    static StartedGame()
    {
        Initialization.Init(DataFolder);
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(DataFolder, recursive: true);
    }

    /// <param name="draws">False saves the time for tests that look at nothing.</param>
    public StartedGame(bool draws = false)
    {
        App = TestApp.Start(new() { WindowSize = new(1280, 720), Draws = draws });
        App.Await(Initialization.StartGame());
        // The loading screen fades away.
        App.Advance(1);
    }

    public TestApp App { get; }

    public void Dispose()
    {
        App.Await(Connection.Disconnect());
        App.Await(LocalServerControllerBinding.StopLocalServer());
        Module.ClearAllEventListeners();
        App.Dispose();
    }
}
