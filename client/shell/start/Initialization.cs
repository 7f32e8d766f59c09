using System.Globalization;
using Corvane.Gui;
using Corvane.Kit;
using Corvane.Network;
using Corvane.Services;
using Corvane.Story;

namespace Corvane.Shell;

/// <summary>Brings the client from a cold process to a running game.</summary>
public static partial class Initialization
{
    /// <summary>The steps of the last start, and what they began and haven't awaited yet.</summary>
    static Task s_loading = Task.CompletedTask, s_preloads = Task.CompletedTask;

    /// <summary>The player's profile is there.</summary>
    public readonly record struct ConnectToServerSuccess : EventManager.IEvent;

    /// <summary>All has loaded.</summary>
    public readonly record struct Complete : EventManager.IEvent;

    /// <summary>A game is running.</summary>
    public static bool Initialized { get; private set; }

    /// <summary>Prepares the process, once.</summary>
    /// <param name="dataFolder">Where the profile is kept.</param>
    public static void Init(string dataFolder)
    {
        LocalServerControllerBinding.DataFolder = dataFolder;
        foreach (var type in typeof(Initialization).Assembly.GetTypes())
            if (!type.ContainsGenericParameters)
                StaticLocalization.LocalizeStaticKeys(type, LocalizationChangeListener.Collector);
        Locale.Subscribe(LocalizationChangeListener.Instance);
        GameDebug.Init();
        FirebaseWrapper.Init(CrashlyticsController.Service is { } crashes ? new CrashlyticsController(crashes) : new FakeCrashController());
        SharedStartup.Run(new DebugLogger());
        // Numbers are written in one way, wherever they stand.
        CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = Lint.Culture;
        CryptoUtils.Settings = AppVersion.App.LinkCipher;
        Bundler.verboseLog = !AppVersion.IsRelease;
        Bundler.ServeAssetStore();
        LoadingScreen.Version = AppVersion.App.GetFullVersion;
        GameRun.Restart = Restart;
        Features.Check();
        foreach (var step in Features.All<LaunchStep>())
            step.Run();
        HorizontalScrollRectEx.ScrollLocked = () => TutorialSystem.currentStep is { listScrollLocked: true };
    }

    /// <summary>The first start of the process.</summary>
    public static async Task FirstStart()
    {
        Log.Info($"Launch parameters: {AppVersion.App.GetFullVersion()}");
        try
        {
            await StartGame();
        }
        // Without texts nothing else can be told.
        catch (Exception failure) when (Locale.current == null || DamagedGame.Is(failure))
        {
            await DamagedGame.Tell(failure);
        }
        catch (Exception failure)
        {
            await TellFatalError(failure);
            // There is nothing to go back to, not even a picture.
            App.Quit(1);
        }
    }

    /// <summary>The loading sequence. It runs once at launch and again after every restart.</summary>
    /// <returns>Ends when the game runs, or when the player has read why it doesn't.</returns>
    public static async Task StartGame(bool newSession = true)
    {
        // When a restart interrupts this start, it goes no further than its next step.
        var run = GameRun.Begin();
        Initialized = false;
        TutorialSystem.Init();
        // The device's own id would let anybody log in as the player.
        Log.Info($"AvailableSpace: {DeviceUtils.AvailableSpace} Date: {DeviceUtils.Now} UDID: {Secrets.Mask(DeviceUtils.UDID)}");
        if (newSession)
            Session.New();
        Log.Info($"Session: {Session.Id}");
        FirebaseWrapper.SetSession(Session.Id);
        if (AppVersion.App.IsCheats)
            GameDebug.CreateDebugEnvironment();
        // Records, pictures and sounds are read side by side.
        var configs = LoadConfigs();
        var singletons = ScriptableSingleton.LoadAllAsync();
        // All three: an app may have ended in the middle of a start or a restart.
        (s_restart, s_loading, s_preloads) = (null, Task.CompletedTask, Task.WhenAll(configs, singletons));
        var backdrop = LoadingBackdrop.Show();
        await Task.WhenAll(Fonts.LoadAsync(), Icons.LoadAsync());
        backdrop.DestroyObject();
        if (run.IsOver)
            return;

        var progress = new LoadingProgress(.1f);
        using var log = progress.log;
        using var covered = LoadingScreen.Show(progress, useDefaultLoader: true, out var loadingScreen);
        App.Window.KeepsAwake = true;
        try
        {
            await (s_loading = Load(configs, singletons, progress, loadingScreen, run));
            if (run.IsOver)
                return;
        }
        catch (Exception) when (run.IsOver)
        {
            // The next start is on its way already, and took away what this one needed.
            return;
        }
        catch (Exception failure)
        {
            await StartFailure.Tell(failure);
            return;
        }
        finally
        {
            App.Window.KeepsAwake = false;
        }
        Initialized = true;
        WatchClock();
        EventManager.Instance.DispatchOnce(new Complete());
        AutoScreenSystem.TryShowScreens().Forget();
    }
}
