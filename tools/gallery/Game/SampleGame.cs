namespace Corvane.Gallery;

/// <summary>A new player's game without its world, for pages that show what belongs to the game. It starts with the first of them.</summary>
public static class SampleGame
{
    static Task? s_start;

    /// <summary>The game's languages, and one that only the gallery has.</summary>
    public static IReadOnlyList<Locale> Locales { get; private set; } = [];

    public static Task StartAsync() => s_start ??= Start();

    /// <param name="name">Of the record in the content.</param>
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
        SampleContent.OfferAll();
        PromoSystem.Init();
        Locales = [.. GlobalConfigs.Instance.locales, JapaneseSample.Locale];
    }
}
