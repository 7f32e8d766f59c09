using Corvane.Gui;
using Corvane.Shell;
using Engine.Testing;

namespace Corvane.Bench;

/// <summary>Runs the whole game in the engine's test host, with a new player. Disposing it also deletes the player's files.</summary>
sealed class RunningGame : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("bench").FullName;

    public RunningGame(bool draws)
    {
        Initialization.Init(_folder);
        LocalServerControllerBinding.DataFolder = _folder;
        App = TestApp.Start(new() { WindowSize = new(1920, 1080), Draws = draws, TemplateAssemblies = [typeof(Initialization).Assembly] });
        App.Await(Initialization.StartGame());
    }

    public TestApp App { get; }

    /// <summary>Sends a request that changes the player's profile, restarts the game, and closes all screens except the main screen.</summary>
    public void StartWith(RequestBase change)
    {
        App.Await(change.WaitForServerApprove());
        App.Await(Initialization.RestartGame());
        App.Advance(5);
        App.Await(ScreenController.Instance.CloseAllScreens());
    }

    public void Dispose()
    {
        App.Dispose();
        Directory.Delete(_folder, recursive: true);
    }
}
