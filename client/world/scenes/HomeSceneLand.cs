namespace Corvane;

/// <summary>The ground of the farm and the town, its water, and its music.</summary>
public sealed class HomeSceneLand : WorldComponent<HomeSceneLand>
{
    const string LandModel = "land";

    /// <summary>The branch of the land's model that holds its water.</summary>
    const string Water = "land/water";

    /// <summary>Reads what the first view needs, ahead of use.</summary>
    public static Task Preload() => App.Assets.LoadAsync<Model>(LandModel);

    public override void WorldLoaded() => PlayMusic().Forget();

    protected override async Task OnLoadScene()
    {
        var land = await App.Assets.BuildAsync(LandModel);
        var water = Own(new Material(Shader.Water));
        water.SetKeyword("FOAM", true);
        land.Find(Water)!.Get<MeshRenderer>()!.Material = water;
        Object.AddChild(land);
    }

    async Task PlayMusic()
    {
        var tune = await App.Assets.LoadAsync<SoundClip>("tune-farm");
        if (!IsDestroyed)
            App.Sound.Play(tune, new() { Group = SoundMixers.Music, Loops = true, FadeIn = 3, Spatial = 0, At = Object });
    }
}
