using Corvane;
using Corvane.Services;
using Corvane.Shell;

// corvane [--once] [LINK]: with --once, the game ends as soon as the farm is on the screen; the exit code tells whether all went well.
bool once = args.Contains("--once"), hasFailed = false;
if (once)
{
    Log.Written += entry => hasFailed |= entry.Level >= LogLevel.Error;
    // Nobody is there to answer.
    MobileNative.Script = (title, _) =>
    {
        Log.Error($"The start ended with a question: {title}");
        App.Quit(1);
        return MobileNative.ButtonCode.Dismiss;
    };
}
const string dataFolder = "corvane";
DeeplinkSystem.LaunchLink = args.FirstOrDefault(arg => !arg.StartsWith('-')) ?? "";
var post = new LinkPost(dataFolder);
// Not awaited: what follows belongs to the thread that the program began on.
if (!once && !post.TryOpen(DeeplinkSystem.LaunchLink).GetAwaiter().GetResult())
    return 0;
int exitCode = App.Run(new() { Title = "Corvane", DataFolder = dataFolder, SmallestWindow = new(960, 640), TemplateAssemblies = [typeof(Initialization).Assembly] }, async () =>
{
    Initialization.Init(App.Platform.DataFolder);
    App.Platform.LinkOpened.Follow(DeeplinkSystem.ProcessDeepLink);
    post.Listen();
    Quality.SetupDefaultQuality();
    await Initialization.FirstStart();
    // If it can't log in, it ends early and starts the game anew.
    await Wait.Until(() => Initialization.Initialized);
    await Wait.EndOfFrame;
    Log.Info("The farm is on the screen.");
    if (once)
        App.Quit();
});
// The last things that the player did are still being stored.
await LocalServerControllerBinding.StopLocalServer();
return hasFailed ? 1 : exitCode;
