using System.Globalization;
using Corvane.Gui;
using Corvane.Network;
using Corvane.Services;
using Corvane.Story;

namespace Corvane.Shell;

/// <summary>Starts and restarts the game. Initialization.Restart.cs declares the tasks for which a restart waits, such as <see cref="s_loading"/>.</summary>
public static partial class Initialization
{
    /// <summary>The event that is dispatched when the player has logged in and the profile is available.</summary>
    public readonly record struct ConnectToServerSuccess : EventManager.IEvent;

    /// <summary>The event that is dispatched when the game has loaded completely.</summary>
    public readonly record struct Complete : EventManager.IEvent;

    /// <summary>Whether the game has loaded completely. False during a restart. Already true while the loading screen fades out.</summary>
    public static bool Initialized { get; private set; }

    /// <summary>Prepares the process. Called once, before the first start of the game.</summary>
    public static void Init(string dataFolder)
    {
        LocalServerControllerBinding.DataFolder = dataFolder;
        // Gives all texts in static fields their keys. When the language changes, their translations and the order of the fonts change, too.
        foreach (var type in typeof(Initialization).Assembly.GetTypes().Where(type => !type.ContainsGenericParameters))
            StaticLocalization.LocalizeStaticKeys(type, LocalizationChangeListener.Collector);
        Locale.Subscribe(LocalizationChangeListener.Instance);
        Locale.Subscribe(FontPreference.Instance);

        GameDebug.Init();
        FirebaseWrapper.Init(CrashlyticsController.Service is { } crashes ? new CrashlyticsController(crashes) : new FakeCrashController());
        SharedStartup.Run(new DebugLogger());
        // Numbers have the same format everywhere, whatever the system's language is. SharedStartup sets another culture, so this must come later.
        CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = Lint.Culture;

        // Gives lower layers what they need from higher ones, because they can't refer to these themselves.
        CryptoUtils.Settings = AppVersion.App.LinkCipher;
        Bundler.verboseLog = !AppVersion.IsRelease;
        Bundler.ServeAssetStore();
        LoadingScreen.Version = AppVersion.App.GetFullVersion;
        GameRun.Restart = Restart;
        HorizontalScrollRectEx.ScrollLocked = () => TutorialSystem.currentStep is { listScrollLocked: true };

        // The steps of the features may use everything above. One of them decrypts the link with which the game was started.
        Features.Check();
        foreach (var step in Features.All<LaunchStep>())
            step.Run();
    }

    /// <summary>Starts the game for the first time in this process. If that fails before the loading screen appears, tells the player why and quits.</summary>
    public static async Task FirstStart()
    {
        Log.Info($"Launch parameters: {AppVersion.App.GetFullVersion()}");
        try
        {
            await StartGame();
        }
        catch (Exception failure)
        {
            // Without a language, only the built-in texts of DamagedGame can be shown.
            if (Locale.current == null || DamagedGame.Is(failure))
                await DamagedGame.Explain(failure);
            else
                await TellFatalError(failure);
            App.Quit(1);
        }
    }

    /// <summary>Loads the game at each start and restart. Completes when the game is running, or when the player has read why it can't start.</summary>
    /// <param name="newSession">Whether the server sees this run as a new <see cref="Session"/>.</param>
    public static async Task StartGame(bool newSession = true)
    {
        // If a restart begins during this start, run.IsOver becomes true, and this start ends after its current step.
        var run = GameRun.Begin();
        Initialized = false;
        TutorialSystem.Init();
        BeginSession(newSession);
        if (AppVersion.App.IsCheats)
            GameDebug.CreateDebugEnvironment();
        var configs = LoadConfigs();
        var singletons = ScriptableSingleton.LoadAllAsync();
        s_preloads = Task.WhenAll(configs, singletons);
        // Both are reset, because in tests a previous app may have ended during a start or a restart.
        (s_restart, s_loading) = (null, Task.CompletedTask);
        var backdrop = LoadingBackdrop.Show();
        await Task.WhenAll(Fonts.LoadAsync(), Icons.LoadAsync());
        backdrop.DestroyObject();
        if (!run.IsOver)
            await LoadBehindScreen(configs, singletons, run);
    }

    static void BeginSession(bool isNew)
    {
        // The device id is masked, because anybody could log in as the player with it.
        Log.Info($"AvailableSpace: {DeviceUtils.AvailableSpace} Date: {DeviceUtils.Now} UDID: {Secrets.Mask(DeviceUtils.UDID)}");
        if (isNew)
            Session.New();
        Log.Info($"Session: {Session.Id}");
        FirebaseWrapper.SetSession(Session.Id);
    }

    /// <summary>Runs the loading steps, and then lets the player begin. If a step fails, tells the player why.</summary>
    static async Task LoadBehindScreen(Task configs, Task singletons, GameRun run)
    {
        var progress = new LoadingProgress(.1f);
        using var log = progress.log;
        using var covered = LoadingScreen.Show(progress, useDefaultLoader: true, out var loadingScreen);
        App.Window.KeepsAwake = true;
        try
        {
            s_loading = Load(configs, singletons, progress, loadingScreen, run);
            await s_loading;
        }
        catch (Exception failure)
        {
            // If the game is already restarting, this start has only failed because the restart has removed its objects.
            if (!run.IsOver)
                await StartFailure.Explain(failure);
            return;
        }
        finally
        {
            App.Window.KeepsAwake = false;
        }
        if (run.IsOver)
            return;
        Initialized = true;
        WatchClock();
        EventManager.Instance.DispatchOnce(new Complete());
        AutoScreenSystem.TryShowScreens().Forget();
    }
}
