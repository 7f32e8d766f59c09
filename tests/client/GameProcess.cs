namespace Corvane.Client.Tests;

/// <summary>The services of the shared logic live as long as the process, and so does their folder.</summary>
static class GameProcess
{
    static readonly string DataFolder = Directory.CreateTempSubdirectory("corvane-test-").FullName;

    static GameProcess()
    {
        GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay);
        LocalServer.Seed = 1;
        // Else developers' builds would ask which server to play on.
        AppVersion.App.DevStand = "Tests";
        Initialization.Init(DataFolder);
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(DataFolder, recursive: true);
    }

    /// <summary>To be called before anything of the game is used.</summary>
    public static void Prepare() => LocalServerControllerBinding.DataFolder = DataFolder;
}
