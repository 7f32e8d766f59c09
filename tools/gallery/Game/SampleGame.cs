namespace Corvane.Gallery;

/// <summary>Starts the game, but without its world. Pages with parts of the game need it.</summary>
public static class SampleGame
{
    static Task? s_start;

    /// <summary>The game's languages, and Japanese, which exists only in the gallery.</summary>
    public static IReadOnlyList<Locale> Locales { get; private set; } = [];

    public static Task StartAsync() => s_start ??= Start();

    /// <summary>Returns a stack of a good.</summary>
    /// <param name="name">The name of the good's record.</param>
    public static ItemStack Goods(string name, int amount) => ItemStack.Item(GameData.All<ItemData>().First(item => item.name == name), amount);

    static async Task Start()
    {
        Initialization.Init(App.Platform.DataFolder);
        await SampleContent.Use();
        await ScriptableSingleton.LoadAllAsync();
        await SoundConfig.C.LoadClips();
        await Initialization.LoadConfigs();
        await Connection.Initialize();
        SampleAccounts.Use();
        await Connection.Connect();
        _ = VornSchedule.Instance;
        await ScreenController.Screen<GroundScreen>().Show();
        IAPManager.Instance.Initialize();
        RareOffers.MakeAvailable();
        PromoSystem.Init();
        Locales = [.. GlobalConfigs.Instance.locales, JapaneseSample.Locale];
    }
}
