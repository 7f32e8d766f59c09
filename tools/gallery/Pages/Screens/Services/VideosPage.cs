namespace Corvane.Gallery;

/// <summary>Opens the question before a rewarded video and the newsreel that replaces the video, for every place where the game offers one.</summary>
public sealed class VideosPage : GamePage
{
    [Template("Gallery/Screens: Services/Videos")]
    public static async Task<VideosPage> Create()
    {
        await SampleGame.StartAsync();
        return new();
    }

    protected override void Fill()
    {
        AddPlacements("The question", data => ScreenController.Screen<AdvertisementConfirmScreen>().Show(data));
        AddPlacements("The newsreel", data => ScreenController.Screen<NewsreelScreen>().Show(data));
    }

    void AddPlacements(string heading, Func<AdvertisementDataBase, Task> open) =>
        Add(heading, [.. GameData.All<AdvertisementDataBase>().Chunk(4).Select(videos => Line([.. videos.Select(data => Open(data, () => open(data)))]))]);

    static BlockButton Open(AdvertisementDataBase data, Func<Task> open) =>
        new(Tone.Leaf, data.placement) { FontSize = 32, Clicked = () => open().Forget(), Rect = { Size = new(340, 84) } };
}
