using Corvane.Network;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>The ground of the farm and the town, its water, and its music.</summary>
public sealed class HomeSceneLand : WorldComponent<HomeSceneLand>
{
    const string LandModel = "land";

    /// <summary>The branch of the land's model that holds its water.</summary>
    const string Water = "land/water";

    /// <summary>Reads what the first view needs, ahead of use.</summary>
    public static Task Preload() => App.Assets.LoadAsync<Model>(LandModel);

    /// <summary>The music stays behind everything else. The theme of the lanterns belongs to the story.</summary>
    static readonly SoundData[] Tunes = Array.ConvertAll<string, SoundData>(["tune-farm", "tune-town", "tune-evening"], tune => new() { asset = { guid = tune }, minVolume = .5f, maxVolume = .5f });

    static readonly SoundData Birds = new() { asset = { guid = "birds" }, minVolume = .3f, maxVolume = .5f, minPitch = .9f, maxPitch = 1.1f };

    public HomeSceneLand() => Children =
    [
        // A while of quiet after each, so that they stay welcome for hours.
        new SoundEmitter { sounds = Tunes, minPause = 25, maxPause = 70, startWithPause = false, fadeTime = 1, output = SoundConfig.C.mixer.GetMixer(SoundConfig.Mixer.MixerType.Default).MusicGroup },
        new SoundEmitter { sounds = [Birds], minPause = 12, maxPause = 40 },
    ];

    protected override async Task OnLoadScene()
    {
        var land = await App.Assets.BuildAsync(LandModel);
        var water = Own(new Material(Shader.Water));
        water.SetKeyword("FOAM", true);
        land.Find(Water)!.Get<MeshRenderer>()!.Material = water;
        Object.AddChild(land);
        Foliage.DressWild(land);
        var landscape = await App.Assets.LoadAsync<Landscape>(Landscape.AssetName);
        Object.AddChild(new ObstaclesWorldComponent { obstacles = landscape.obstacleTypes, worldRect = landscape.obstacles.worldRect, rawData = landscape.obstacles.data });
    }
}
