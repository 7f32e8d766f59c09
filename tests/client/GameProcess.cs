using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>The services of the shared logic live as long as the process, and so does their folder's name.</summary>
static class GameProcess
{
    static readonly string DataFolder = Path.Combine(Path.GetTempPath(), $"corvane-test-{Guid.NewGuid():N}");

    static GameProcess()
    {
        GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay);
        LocalServer.Seed = 1;
        // Else developers' builds would ask which server to play on.
        AppVersion.App.DevStand = "Tests";
        Initialization.Init(DataFolder);
    }

    /// <summary>To be called before anything of the game is used.</summary>
    public static void Prepare() => LocalServerControllerBinding.DataFolder = DataFolder;

    /// <summary>Ends the server, and deletes what it has stored. At the end of the process there would be no time: test runners kill it.</summary>
    public static void ForgetPlayers(TestApp app)
    {
        app.Await(LocalServerControllerBinding.StopLocalServer());
        if (Directory.Exists(DataFolder))
            Directory.Delete(DataFolder, recursive: true);
    }
}
