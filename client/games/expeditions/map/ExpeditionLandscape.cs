using Corvane.World;

namespace Corvane.Games;

/// <summary>Loads the terrain of an expedition's map.</summary>
public sealed class ExpeditionLandscape : WorldComponent<ExpeditionLandscape>
{
    /// <summary>The terrain, or null until it has loaded.</summary>
    public ExpeditionTerrain? Terrain { get; private set; }

    protected override async Task OnLoadScene() =>
        Terrain = Object.AddChild(await ExpeditionTerrain.Create(((ExpeditionScene)Scene).SceneData.name));
}
