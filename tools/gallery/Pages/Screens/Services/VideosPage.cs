namespace Corvane.Gallery;

/// <summary>What stands in for videos, at each place that offers one.</summary>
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
        var places = GameData.All<AdvertisementDataBase>().ToArray();
        Add("The question", Line([.. places.Select(data => Open(data, () => ScreenController.Screen<AdvertisementConfirmScreen>().Show(data)))]));
        Add("The newsreel", Line([.. places.Select(data => Open(data, () => ScreenController.Screen<NewsreelScreen>().Show(data)))]));
    }

    static BlockButton Open(AdvertisementDataBase data, Func<Task> open) => new(Tone.Leaf, data.placement) { FontSize = 32, Clicked = () => open().Forget(), Rect = { Size = new(340, 84) } };
}
