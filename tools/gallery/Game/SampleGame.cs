namespace Corvane.Gallery;

/// <summary>Starts the game, but without its world. Pages with parts of the game need it.</summary>
public static class SampleGame
{
    static Task? s_start;

    /// <summary>The game's languages, and Japanese, which exists only in the gallery. Empty until the game has started.</summary>
    public static IReadOnlyList<Locale> Locales { get; private set; } = [];

    /// <summary>Starts the game on the first call. If that fails, all pages that need the game show the error until the gallery is restarted.</summary>
    public static Task StartAsync() => s_start ??= Start();

    /// <summary>Returns a stack of a good.</summary>
    /// <param name="name">The name of the good's record.</param>
    public static ItemStack Goods(string name, int amount) => ItemStack.Item(GameData.All<ItemData>().First(item => item.name == name), amount);

    static async Task Start()
    {
        Initialization.Init(App.Platform.DataFolder);

        // Load the content. SampleContent must be in use before LoadConfigs, so that its samples are added. SoundConfig is one of the singletons.
        await SampleContent.Use();
        await ScriptableSingleton.LoadAllAsync();
        await SoundConfig.C.LoadClips();
        await Initialization.LoadConfigs();

        // Log the player in. The login tells the sample accounts which of them the server knows, so they must be registered first.
        await Connection.Initialize();
        SampleAccounts.Use();
        await Connection.Connect();

        // Reading this property creates the component that updates the game's time in each frame.
        _ = VornSchedule.Instance;
        // The game's screens open on top of this one.
        await ScreenController.Screen<GroundScreen>().Show();

        // Start the store and the offers, as the game does after each login. Init creates the offers, so their settings must be changed before.
        IAPManager.Instance.Initialize();
        RareOffers.MakeAvailable();
        PromoSystem.Init();

        Locales = [.. GlobalConfigs.Instance.locales, JapaneseSample.Locale];
    }
}
