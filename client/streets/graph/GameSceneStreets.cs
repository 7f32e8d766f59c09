using Corvane.World;

namespace Corvane.Streets;

/// <summary>Adds the streets of the town to the scene.</summary>
public sealed class GameSceneStreets : WorldComponent<GameSceneStreets>
{
    /// <summary>The height of the streets above the ground, in world units. It puts them above grass, shores and squares.</summary>
    const float Height = .042f;

    /// <summary>Builds the town's streets from the content, for the game and for previews.</summary>
    public static async Task<CityBuilder> Build()
    {
        await CityBuilderConfig.instance!.Init();
        var graph = await App.Assets.LoadAsync<CityGraph>(CityGraph.Streets);
        var streets = new CityBuilder(graph.Nodes.Select(node => node.Copy())) { Object = { Position = new(0, Height, 0) } };
        foreach (var slice in graph.Slices)
            streets.Object.AddChild(new SlicedAreaBuilder(slice.Copy()));
        return streets;
    }

    protected override async Task OnLoadScene() => Object.AddChild(await Build());
}
