using Corvane.Gui;
using Corvane.Kit;

namespace Corvane;

/// <summary>Brings the client from a cold process to a running game.</summary>
public static class Initialization
{
    /// <summary>The player's profile is there.</summary>
    public readonly record struct ConnectToServerSuccess : EventManager.IEvent;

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
        SharedStartup.Run(new DebugLogger());
        Bundler.verboseLog = !AppVersion.IsRelease;
        Bundler.ServeAssetStore();
    }

    /// <summary>The loading sequence. It runs once at launch and again after every restart.</summary>
    public static async Task StartGame(bool newSession = true)
    {
        if (newSession)
            Session.New();
        DropSystem.Init();
        FakeInventory.Init();
        AutoScreenSystem.Init();
        await InitLogic();
        // The records are read while pictures and sounds are.
        var bundles = Bundler.Initialize();
        await ScriptableSingleton.LoadAllAsync();
        await Task.WhenAll(Fonts.LoadAsync(), Icons.LoadAsync(), SoundConfig.C.LoadClips());
        var progress = new LoadingProgress(.1f);
        var loadingScreen = LoadingScreen.Show(progress);
        try
        {
            await Load(progress, bundles);
            await loadingScreen.WaitProgress();
            Initialized = true;
        }
        catch (OperationCanceledException)
        {
            // The connection failed, told the player, and has started the game anew.
        }
        finally
        {
            // Also when it fails: the next attempt has a screen of its own.
            loadingScreen.Hide();
        }
    }

    /// <summary>Tears down everything that belongs to one run of the game, and starts the next.</summary>
    /// <param name="resetProfile">Server and player are chosen again.</param>
    /// <param name="resetSession">To the server it is another run of the game.</param>
    public static async Task RestartGame(bool resetProfile = false, bool resetSession = false)
    {
        Initialized = false;
        await Connection.Disconnect(resetProfile);
        Module.ClearAllEventListeners();
        EventManager.Instance.Clear();
        MemoryController.Clear();
        SoundWorldComponent.Clear();
        for (int i = App.Scenes.Loaded.Count - 1; i >= 0; i--)
            await App.Scenes.Loaded[i].UnloadAsync();
        // Content is loaded without a player, as at launch. The last one may not even have got a profile.
        Profile.current = null;
        await StartGame(resetSession);
    }

    static async Task Load(LoadingProgress progress, Task bundles)
    {
        progress.SetProgress(.46f);
        var world = WorldController.PreloadDefaultGameScene();
        await bundles;
        await StartConfigs();
        progress.SetProgress(.54f);
        await Connection.Initialize();
        await Connection.Connect();
        EventManager.Instance.DispatchOnce(new ConnectToServerSuccess());
        _ = VornSchedule.Instance;

        progress.SetProgress(.85f);
        await world;
        await App.Scenes.Create("World").Add(new WorldController()).LoadScene();
        progress.SetProgress(.96f);
        await ScreenController.Instance.PreloadScreens();
        await ScreenController.Screen<MainScreen>().Show();
        progress.SetProgress(1);
    }

    /// <summary>The records that came with the game, and the language of the device.</summary>
    public static async Task LoadConfigs()
    {
        await InitLogic();
        await Bundler.Initialize();
        await StartConfigs();
    }

    static async Task InitLogic()
    {
        var core = CorvaneSharedLogic.Initialize(AppVersion.App.GetEmbedSLVersion());
        await core.Configure();
        await core.InitContext();
    }

    /// <summary>Their manifest hands the records to the shared logic as soon as it is read.</summary>
    static async Task StartConfigs()
    {
        await Bundler.GetManifest<ConfigManifest>(nameof(ConfigManifest))!.Loading;
        SetDefaultLocale();
    }

    static void SetDefaultLocale()
    {
        var configs = GlobalConfigs.Instance;
        Locale.SetPlaceholderLocale(configs.defaultLocale!);
        string language = App.Platform.Device.Language;
        Locale.SetLocale(configs.locales.FirstOrDefault(locale => locale.HasSystemLanguage(language)) ?? configs.defaultLocale!);
    }
}
