using Corvane.Services;
using Corvane.Shell;

// corvane [--once] [LINK]: with --once, the game quits as soon as the farm is visible. The exit code then tells whether errors were logged.
bool once = args.Contains("--once"), hasFailed = false;
if (once)
{
    Log.Written += entry => hasFailed |= entry.Level >= LogLevel.Error;
    // Message boxes would wait for an answer forever.
    MobileNative.Script = (title, _) =>
    {
        Log.Error($"A message box appeared during the start: {title}");
        App.Quit(1);
        return MobileNative.ButtonCode.Dismiss;
    };
}
const string dataFolder = "corvane";
DeeplinkSystem.LaunchLink = args.FirstOrDefault(arg => !arg.StartsWith('-')) ?? "";
var links = new LinkForwarder(dataFolder);
// Don't await this: everything below must run on the thread on which the program has started.
if (!once && !links.TryOpen(DeeplinkSystem.LaunchLink).GetAwaiter().GetResult())
{
    Log.Info("The game is already running.");
    return 0;
}
int exitCode = App.Run(new()
{
    Title = "Corvane",
    DataFolder = dataFolder,
    SmallestWindow = new(960, 640),
    DescribeDamage = DamagedGame.Describe,
    TemplateAssemblies = [typeof(Initialization).Assembly]
}, async () =>
{
    Initialization.Init(App.Platform.DataFolder);
    App.Platform.LinkOpened.Follow(DeeplinkSystem.ProcessDeepLink);
    links.Listen();
    Quality.SetupDefaultQuality();
    await Initialization.FirstStart();
    // FirstStart also completes if the login fails. The game then restarts.
    await Wait.Until(() => Initialization.Initialized);
    await Wait.EndOfFrame;
    Log.Info("The farm is on the screen.");
    if (once)
        App.Quit();
});
// The built-in server may still be saving what the player did last.
await LocalServerControllerBinding.StopLocalServer();
return hasFailed ? 1 : exitCode;
