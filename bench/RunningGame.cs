using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Story;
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

    /// <summary>Sends a request that changes the player's profile, restarts the game, and waits until the player sees only the main screen.</summary>
    /// <remarks>Skips tutorials and scenarios, and closes all other screens.</remarks>
    public void StartWith(RequestBase change)
    {
        App.Await(change.WaitForServerApprove());
        App.Await(Initialization.RestartGame());
        App.Advance(5);
        App.Await(ScreenController.Instance.CloseAllScreens());
        // Closing a screen can start a tutorial: that of the season starts after its introduction.
        App.Advance(1);
        for (int i = 0; TutorialSystem.active || Scenario.Active.Count > 0 || ScreenController.Instance.Peek() is not MainScreen; i++)
        {
            if (i == 20)
                throw new InvalidOperationException("A tutorial, a scenario or another screen still covers the main screen.");
            TutorialSystem.Skip();
            Scenario.Skip();
            App.Await(ScreenController.Instance.CloseAllScreens());
            App.Advance(1);
        }
    }

    public void Dispose()
    {
        App.Dispose();
        Directory.Delete(_folder, recursive: true);
    }
}
