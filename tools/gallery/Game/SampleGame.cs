namespace Corvane.Gallery;

/// <summary>A new player's game without its world, for pages that show what belongs to the game. It starts with the first of them.</summary>
public static class SampleGame
{
    static Task? s_start;

    /// <summary>The game's languages, and one that only the gallery has.</summary>
    public static IReadOnlyList<Locale> Locales { get; private set; } = [];

    public static Task StartAsync() => s_start ??= Start();

    static async Task Start()
    {
        Initialization.Init(App.Platform.DataFolder);
        await SoundConfig.LoadAsync();
        await Initialization.LoadConfigs();
        await Connection.Connect();
        _ = VornSchedule.Instance;
        Locales = [.. GlobalConfigs.Instance.locales, JapaneseSample.Locale];
    }
}
