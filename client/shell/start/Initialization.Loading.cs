using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Network;
using Corvane.Services;
using Corvane.World;

namespace Corvane.Shell;

// The steps that run behind the loading screen.
public static partial class Initialization
{
    /// <summary>Loads the records that came with the game, and selects the language of the device.</summary>
    public static async Task LoadConfigs()
    {
        var core = CorvaneSharedLogic.Initialize(AppVersion.App.GetEmbedSLVersion());
        core.AllowsCheats = () => AppVersion.App.IsCheats;
        await core.Configure();
        await core.InitContext();
        await Bundler.Initialize();
        // Loading this manifest also passes the records to the shared logic.
        await Bundler.GetManifest<ConfigManifest>(nameof(ConfigManifest))!.Loading;
        SetDefaultLocale();
    }

    /// <summary>Loads the game's content, logs the player in, and then opens the world and the HUD.</summary>
    /// <remarks>Each step fills the progress bar up to a mark. Its tag is visible in small print, so that the support knows where a start stopped.</remarks>
    static async Task Load(Task configs, Task singletons, LoadingProgress progress, LoadingScreen screen, GameRun run)
    {
        await configs;
        run.ThrowIfOver();
        using var analytics = new AnalyticsLoadingScope();
        analytics.ClientTrack(LoadingStep.loading_start);
        await Step(.15f, "CD", Connection.Initialize);
        InitLibs();
        analytics.ClientTrack(LoadingStep.init_plugins);

        await Step(.32f, "B", () => InitBundles(singletons, analytics), new BundlerLoadingProgress());
        await Step(.46f, "CA", () => LoadContent(singletons, progress.log), new BundlerLoadingProgress());
        analytics.ClientTrack(LoadingStep.load_bundle);
        screen.ShowHints();
        StartLoadAssets();
        // These tasks run while the player logs in. If the game restarts before they are awaited, the restart waits for them.
        var (world, ui, sounds) = (WorldController.PreloadDefaultGameScene(), PreloadUI(progress.log), SoundConfig.C.LoadClips());
        s_preloads = Task.WhenAll(world, ui, sounds);
        MemoryController.Init();

        await Step(.54f, "CS", ConnectToServer);
        screen.SetInnerId(Status.InstanceReadonly.ShortId);
        EventManager.Instance.DispatchOnce(new ConnectToServerSuccess());
        analytics.ClientTrack(LoadingStep.connected_to_server);

        // OfType leaves out the null entries of records that an experiment has replaced.
        IEventLoadingPack[] events = [.. GameData.AllAsInterface<IEventLoadingPack>().OfType<IEventLoadingPack>().Where(pack => pack.Enabled)];
        if (events.Length > 0)
            await Step(.7f, "EP", () => events.Prefetch(progress.log), new BundlerLoadingProgress(events));

        using (progress.SetProgress(.85f, "L", out var scene))
            await OpenWorld(scene, Task.WhenAll(world, ui), run);
        run.ThrowIfOver();
        analytics.ClientTrack(LoadingStep.load_scene);

        run.IsLoading = false;
        await Step(.96f, "UI", () => Task.WhenAll(sounds, ScreenController.Screen<MainScreen>().Show()));
        analytics.ClientTrack(LoadingStep.load_hud_ui);
        NotificationService.instance?.Initialize();
        await Step(1, "W", screen.WaitProgress);
        analytics.ClientTrack(LoadingStep.loading_complete);

        async Task Step(float mark, string tag, Func<Task> work, ILoadingProgressSource? child = null)
        {
            using (progress.SetProgress(mark, tag, child))
                await work();
            run.ThrowIfOver();
        }
    }

    static void InitLibs()
    {
        FirebaseWrapper.SetVersion();
        HelpshiftSupport.Init();
        SocialController.Init();
        Analytics.Init(Connection.DeviceId);
    }

    /// <param name="preloads">The tasks that load the scene and the HUD. The HUD must exist first, because the scene changes its state.</param>
    static async Task OpenWorld(LoadingProgress progress, Task preloads, GameRun run)
    {
        await preloads;
        run.ThrowIfOver();
        var services = App.Scenes.Create("World");
        services.Add(new IdleController());
        services.Add(new BackButtonBehaviour());
        var controller = services.Add(new WorldController());
        controller.InitWorldGlobalComponents();
        await controller.LoadScene(progress);
    }

    /// <summary>Switches to the asset bundles of the server, which may contain newer records and texts. Does nothing if the game uses only its own.</summary>
    static async Task InitBundles(Task singletons, AnalyticsLoadingScope analytics)
    {
        if (CreateBundlerProvider() is not { } provider)
            return;
        analytics.SetProvider(provider);
        await singletons;
        await Bundler.Initialize(provider);
        // The previous bundles are closed now, so everything that came from them must be loaded again.
        await Task.WhenAll(Bundler.GetManifest<ConfigManifest>(nameof(ConfigManifest))!.Loading, ScriptableSingleton.LoadAllAsync(), Icons.LoadAsync());
        Icons.RefreshSprites();
        SetDefaultLocale();
    }

    /// <summary>Returns the provider that downloads bundles from the server, or null if the game uses only its own bundles.</summary>
    static BundlerProviderRegular? CreateBundlerProvider()
    {
        if (!Connection.RemoteBundles)
            return null;
        var server = Connection.ServerVersion!;
        return string.IsNullOrEmpty(server.BundlesHash)
            ? new(new DeviceProvider(), null, null)
            : new(new DeviceProvider(), server.BundlesHash, AppVersion.App.GetBundlesURL(AppInformation.BundlesPlatform, server.Version!));
    }

    /// <summary>Loads assets in advance for code that can't await them.</summary>
    static async Task LoadContent(Task singletons, LabeledLog log)
    {
        await singletons;
        if (GlobalContent.instance?.configAssetsPack is { } reference && await reference.Load<BundlerLoadingPack>(log) is { } pack)
            await pack.Prefetch(log);
    }

    static void SetDefaultLocale()
    {
        var configs = GlobalConfigs.Instance;
        Locale.SetPlaceholderLocale(configs.defaultLocale!);
        Locale.SetLocale(configs.GetLocale(AppInformation.GetDefaultLocaleISOCode())!);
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

    static async Task ConnectToServer()
    {
        await Connection.Connect();
        var profile = Profile.current!;
        Analytics.InitWithProfile(profile);
        FirebaseWrapper.SetPlayer(Connection.DeviceId!, profile.id!, Inventory.InstanceReadonly.level);
        if (Status.InstanceReadonly.langISO is { Length: > 0 } language && language != Locale.current?.isoCode)
            Locale.SetLocale(GlobalConfigs.Instance.GetLocale(language)!);
        foreach (var step in Features.All<LoginStep>())
            await step.Run();
    }
}
