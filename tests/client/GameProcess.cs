using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Initializes the services of the shared logic, which exist once per process, and their data folder.</summary>
static class GameProcess
{
    static readonly string DataFolder = Path.Combine(Path.GetTempPath(), $"corvane-test-{Guid.NewGuid():N}");

    static GameProcess()
    {
        GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay);
        LocalServer.Seed = 1;
        // Otherwise, developer builds ask which server to use.
        AppVersion.App.DevStand = "Tests";
        Initialization.Init(DataFolder);
    }

    /// <summary>Initializes the game's services on the first call, and sets the folder for saved games. Call it before using anything of the game.</summary>
    public static void Prepare() => LocalServerControllerBinding.DataFolder = DataFolder;

    /// <summary>Stops the built-in server and deletes all saved games. This can't wait for the end of the process, since test runners kill it.</summary>
    public static void ForgetPlayers(TestApp app)
    {
        app.Await(LocalServerControllerBinding.StopLocalServer());
        if (Directory.Exists(DataFolder))
            Directory.Delete(DataFolder, recursive: true);
    }
}
