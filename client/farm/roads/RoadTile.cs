using DirectionType = Corvane.Farm.RoadBehaviour.DirectionType;

namespace Corvane.Farm;

/// <summary>How the cells of a road look: by its level, and by the neighbours to which it leads on.</summary>
public sealed class RoadTile
{
    /// <summary>Of roads that go straight on or branch, by their levels.</summary>
    static readonly string[] Pavings = ["road1", "road3"];

    /// <summary>Where a road ends or turns, its corners are round.</summary>
    static readonly DirectionType[] Ends =
    [
        DirectionType.R, DirectionType.Up, DirectionType.Right, DirectionType.Down, DirectionType.Left,
        DirectionType.L_Up, DirectionType.L_Right, DirectionType.L_Down, DirectionType.L_Left,
    ];

    readonly Dictionary<(RoadLevel Level, DirectionType Neighbours), Model> _models = [];

    RoadTile() { }

    public static async Task<RoadTile> Load()
    {
        var tile = new RoadTile();
        await Task.WhenAll(Pavings.SelectMany((paving, level) =>
            Ends.Select(end => tile.Load((RoadLevel)level, end, paving + end)).Prepend(tile.Load((RoadLevel)level, DirectionType.X, paving))));
        return tile;
    }

    /// <returns>Null where no road lies.</returns>
    public Model? GetCellModel(RoadCell road) =>
        road.IsEmpty ? null : _models.GetValueOrDefault((road.RoadLvl, road.DirType)) ?? _models[(road.RoadLvl, DirectionType.X)];

    async Task Load(RoadLevel level, DirectionType neighbours, string model) => _models[(level, neighbours)] = await App.Assets.LoadAsync<Model>(model);
}
