using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Network;
using Corvane.Services;
using Corvane.World;

namespace Corvane.Shell;

// The steps that run behind the loading screen: load the game's content, log the player in, and open the world and the HUD.
public static partial class Initialization
{
    // The loading screen shows the tag of the current step in small print, so that players can tell the support where a start stopped.
    const string ServerTag = "CD", BundlesTag = "B", AssetsTag = "CA", LoginTag = "CS", EventsTag = "EP", WorldTag = "L", HudTag = "UI", BarTag = "W";

    static async Task Load(Task configs, Task singletons, LoadingProgress progress, LoadingScreen screen, GameRun run)
    {
        await configs;
        run.ThrowIfOver();
        using var analytics = new AnalyticsLoadingScope();
        var steps = new LoadingSteps(progress, analytics, run);
        await PrepareLogin(steps, singletons);

        screen.ShowHints();
        StartLoadAssets();
        // These tasks run while the player logs in. If the game restarts before they are awaited, the restart waits for them.
        var worldAndHud = Task.WhenAll(WorldController.PreloadDefaultGameScene(), PreloadUI(progress.log));
        var sounds = SoundConfig.C.LoadClips();
        s_preloads = Task.WhenAll(worldAndHud, sounds);
        MemoryController.Init();
        await LogIn(steps, screen);

        using (progress.SetProgress(.85f, WorldTag, out var sceneProgress))
            await OpenWorld(sceneProgress, worldAndHud, run);
        run.ThrowIfOver();
        analytics.ClientTrack(LoadingStep.load_scene);
        // Until now, no screen could open. The HUD is the first one.
        run.IsLoading = false;
        await steps.Run(HudTag, .96f, () => Task.WhenAll(sounds, ScreenController.Screen<MainScreen>().Show()), LoadingStep.load_hud_ui);
        NotificationService.instance?.Initialize();
        await steps.Run(BarTag, 1, screen.WaitProgress, LoadingStep.loading_complete);
    }

    /// <summary>Chooses the server, and loads the content that it provides.</summary>
    static async Task PrepareLogin(LoadingSteps steps, Task singletons)
    {
        steps.Analytics.ClientTrack(LoadingStep.loading_start);
        await steps.Run(ServerTag, .15f, Connection.Initialize);
        InitLibs();
        steps.Analytics.ClientTrack(LoadingStep.init_plugins);
        await steps.Run(BundlesTag, .32f, () => InitBundles(singletons, steps.Analytics), source: new BundlerLoadingProgress());
        await steps.Run(AssetsTag, .46f, () => LoadContent(singletons, steps.Progress.log), LoadingStep.load_bundle, new BundlerLoadingProgress());
    }

    /// <summary>Logs the player in, and loads the assets of the events that are enabled for this player.</summary>
    static async Task LogIn(LoadingSteps steps, LoadingScreen screen)
    {
        await steps.Run(LoginTag, .54f, ConnectToServer);
        screen.SetInnerId(Status.InstanceReadonly.ShortId);
        EventManager.Instance.DispatchOnce(new ConnectToServerSuccess());
        steps.Analytics.ClientTrack(LoadingStep.connected_to_server);
        // OfType leaves out the null entries of records that an experiment has replaced.
        IEventLoadingPack[] events = [.. GameData.AllAsInterface<IEventLoadingPack>().OfType<IEventLoadingPack>().Where(pack => pack.Enabled)];
        if (events.Length > 0)
            await steps.Run(EventsTag, .7f, () => events.Prefetch(steps.Progress.log), source: new BundlerLoadingProgress(events));
    }

    /// <summary>Starts the services for crash reports, help, accounts and analytics.</summary>
    static void InitLibs()
    {
        FirebaseWrapper.SetVersion();
        HelpshiftSupport.Init();
        SocialController.Init();
        Analytics.Init(Connection.DeviceId);
    }

    /// <summary>Starts to load the models that a new player sees first, so that the world appears without delay.</summary>
    static void StartLoadAssets()
    {
        foreach (string view in GlobalConfigs.Instance.GetFirstViews().Where(App.Assets.Has))
            App.Assets.LoadAsync<Model>(view).Forget();
    }

    static async Task PreloadUI(LabeledLog progressLog)
    {
        using (progressLog.LogLabel("PreloadUI"))
            await ScreenController.Instance.PreloadScreens([typeof(MainScreen), .. Features.All<PreloadedScreen>().Select(screen => screen.Type)]);
    }

    /// <summary>Logs the player in, and prepares everything that depends on the player: reports, the language, and the features of the game.</summary>
    static async Task ConnectToServer()
    {
        await Connection.Connect();
        Analytics.InitWithProfile(Profile.current!);
        FirebaseWrapper.SetPlayer(Connection.DeviceId!, Profile.current!.id!, Inventory.InstanceReadonly.level);
        if (Status.InstanceReadonly.langISO is { Length: > 0 } language && language != Locale.current?.isoCode)
            Locale.SetLocale(GlobalConfigs.Instance.GetLocale(language)!);
        foreach (var step in Features.All<LoginStep>())
            await step.Run();
    }

    /// <summary>Creates the world's controller, and loads the farm with the town.</summary>
    /// <param name="preloads">Loads the world's assets and the HUD. The HUD must exist first, because the scene changes its state.</param>
    static async Task OpenWorld(LoadingProgress progress, Task preloads, GameRun run)
    {
        await preloads;
        run.ThrowIfOver();
        var services = App.Scenes.Create("World");
        services.Add(new IdleController());
        services.Add(new BackButtonBehaviour());
        var controller = services.Add(new WorldController());
        // Only while the player is logged in, because reminders need the profile.
        controller.Own(App.PauseChanged.Follow(OnPauseChanged));
        controller.InitWorldGlobalComponents();
        await controller.LoadScene(progress);
    }

    /// <summary>Schedules reminders when the player minimises the game, and removes them when the player returns. Tells the connection, too.</summary>
    static void OnPauseChanged(bool paused)
    {
        if (paused)
            NotificationService.instance?.FillSchedule();
        else
            NotificationService.instance?.ClearAll();
        Connection.Current?.OnApplicationPause(paused).Forget();
    }

    /// <summary>Runs the loading steps of one start, and reports them to the loading screen, the log and analytics.</summary>
    sealed record LoadingSteps(LoadingProgress Progress, AnalyticsLoadingScope Analytics, GameRun GameRun)
    {
        /// <summary>Runs a step, and throws if the game has begun to restart in the meantime.</summary>
        /// <param name="tag">The step's name on the loading screen and in the log.</param>
        /// <param name="mark">The progress of the whole start at the end of the step, from 0 to 1.</param>
        /// <param name="report">What analytics is told at the end of the step, if anything.</param>
        /// <param name="source">The progress within the step. Null if it isn't measured.</param>
        public async Task Run(string tag, float mark, Func<Task> work, LoadingStep? report = null, ILoadingProgressSource? source = null)
        {
            using (Progress.SetProgress(mark, tag, source))
                await work();
            GameRun.ThrowIfOver();
            if (report is { } step)
                Analytics.ClientTrack(step);
        }
    }
}
