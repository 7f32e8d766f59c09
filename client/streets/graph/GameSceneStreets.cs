using Corvane.World;

namespace Corvane.Streets;

/// <summary>The streets of the town.</summary>
public sealed class GameSceneStreets : WorldComponent<GameSceneStreets>
{
    /// <summary>They lie over the grass, the shore and the squares of the land.</summary>
    const float Height = .042f;

    /// <summary>For every picture of the town: the streets as the content lays them out.</summary>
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
