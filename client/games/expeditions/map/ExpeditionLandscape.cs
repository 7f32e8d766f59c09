using Corvane.World;

namespace Corvane.Games;

/// <summary>The ground of the scene.</summary>
public sealed class ExpeditionLandscape : WorldComponent<ExpeditionLandscape>
{
    /// <summary>Null until it has loaded.</summary>
    public ExpeditionTerrain? Terrain { get; private set; }

    protected override async Task OnLoadScene() =>
        Terrain = Object.AddChild(await ExpeditionTerrain.Create(((ExpeditionScene)Scene).SceneData.name));
}
