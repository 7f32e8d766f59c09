using Corvane.World;

namespace Corvane.Games;

/// <summary>Loads the terrain of an expedition's map, and plays the sound of the river that flows through it.</summary>
public sealed class ExpeditionLandscape : WorldComponent<ExpeditionLandscape>
{
    /// <summary>The volume of the river, which can be heard everywhere on the map.</summary>
    const float RiverVolume = .2f;

    // The two sounds have different lengths, so that one fills the pauses of the other.
    public ExpeditionLandscape() => Children = [River(.8f), River(1)];

    public ExpeditionTerrain? Terrain { get; private set; }

    protected override async Task OnLoadScene() =>
        Terrain = Object.AddChild(await ExpeditionTerrain.Create(((ExpeditionScene)Scene).SceneData.name));

    static SoundEmitterLoop River(float pitch) => new()
    {
        sound = new() { asset = { guid = "waves" }, minVolume = RiverVolume, maxVolume = RiverVolume, minPitch = pitch, maxPitch = pitch },
        fadeTime = 1
    };
}
