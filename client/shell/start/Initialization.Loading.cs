using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Network;
using Corvane.Services;
using Corvane.World;

namespace Corvane.Shell;

// The steps that run behind the loading screen: load the game's content, log the player in, and open the world and the HUD.
public static partial class Initialization
{
    static async Task Load(Task configs, Task singletons, LoadingProgress progress, LoadingScreen screen, GameRun run)
    {
        await configs;
        run.ThrowIfOver();
        using var analytics = new AnalyticsLoadingScope();
        analytics.ClientTrack(LoadingStep.loading_start);
        await Step("CD", .15f, Connection.Initialize);
        InitLibs();
        analytics.ClientTrack(LoadingStep.init_plugins);
        await Step("B", .32f, () => InitBundles(singletons, analytics), source: new BundlerLoadingProgress());
        await Step("CA", .46f, () => LoadContent(singletons, progress.log), LoadingStep.load_bundle, new BundlerLoadingProgress());

        screen.ShowHints();
        StartLoadAssets();
        // These tasks run while the player logs in. If the game restarts before they are awaited, the restart waits for them.
        var worldAndHud = Task.WhenAll(WorldController.PreloadDefaultGameScene(), PreloadUI(progress.log));
        var sounds = SoundConfig.C.LoadClips();
        s_preloads = Task.WhenAll(worldAndHud, sounds);
        MemoryController.Init();
        await Step("CS", .54f, ConnectToServer);
        screen.SetInnerId(Status.InstanceReadonly.ShortId);
        EventManager.Instance.DispatchOnce(new ConnectToServerSuccess());
        analytics.ClientTrack(LoadingStep.connected_to_server);

        // OfType leaves out the null entries of records that an experiment has replaced.
        IEventLoadingPack[] events = [.. GameData.AllAsInterface<IEventLoadingPack>().OfType<IEventLoadingPack>().Where(pack => pack.Enabled)];
        if (events.Length > 0)
            await Step("EP", .7f, () => events.Prefetch(progress.log), source: new BundlerLoadingProgress(events));
        using (progress.SetProgress(.85f, "L", out var sceneProgress))
            await OpenWorld(sceneProgress, worldAndHud, run);
        run.ThrowIfOver();
        analytics.ClientTrack(LoadingStep.load_scene);
        // Until now, no screen could open. The HUD is the first one.
        run.IsLoading = false;
        await Step("UI", .96f, () => Task.WhenAll(sounds, ScreenController.Screen<MainScreen>().Show()), LoadingStep.load_hud_ui);
        NotificationService.instance?.Initialize();
        await Step("W", 1, screen.WaitProgress, LoadingStep.loading_complete);

        // The loading screen shows the tag in small print, so that players can tell the support where a start stopped. The tags mean: choice of the server
        // (CD), bundles (B), configured assets (CA), connection to the server (CS), event packs (EP), world (L), HUD (UI), and the wait for the bar (W).
        async Task Step(string tag, float mark, Func<Task> work, LoadingStep? report = null, ILoadingProgressSource? source = null)
        {
            using (progress.SetProgress(mark, tag, source))
                await work();
            run.ThrowIfOver();
            if (report is { } done)
                analytics.ClientTrack(done);
        }
    }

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
}
