using Corvane;

// corvane [--once]: with it, the game ends as soon as the farm is on the screen; the exit code tells whether all went well.
bool once = args.Contains("--once");
int exitCode = App.Run(new() { Title = "Corvane", DataFolder = "corvane", WindowSize = new(1600, 900) }, async () =>
{
    bool hasFailed = false;
    if (once)
        Log.Written += entry => hasFailed |= entry.Level >= LogLevel.Error;
    Initialization.Init(App.Platform.DataFolder);
    await Initialization.StartGame();
    if (!once)
        return;
    await Wait.EndOfFrame;
    Console.WriteLine("The farm is on the screen.");
    App.Quit(hasFailed ? 1 : 0);
});

// The server may still be storing what the player did last.
await LocalServerControllerBinding.StopLocalServer();
return exitCode;
