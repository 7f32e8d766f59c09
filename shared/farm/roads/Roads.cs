namespace Corvane.Modules;

/// <summary>The roads on the farm. New farms already have some.</summary>
public sealed partial class Roads : Module<Roads>
{
    public RoadsCollection roads { get; internal set; } = new();

    public override void Deserialize(SerializeMode mode)
    {
        roads ??= new();
        foreach (var block in roads.Values)
            block.Repair();
    }

    public override void NotifyChanges()
    {
        roads.ChangeElements();
        base.NotifyChanges();
    }

    public void SetRoads(IEnumerable<RoadsForSet> changes)
    {
        foreach (var change in changes)
            GetBlock(change.RoadBlockId).SetRoads(change.RoadLevel, change.RoadIndexes);
    }

    RoadBlock GetBlock(int blockId)
    {
        if (!roads.ContainsKey(blockId))
            roads[blockId] = new();
        return roads[blockId, readOnly: false]!;
    }

    /// <summary>Returns whether a cell contains a road.</summary>
    /// <param name="blockId">The id of the block of cells.</param>
    /// <param name="roadIndex">The index of the cell within the block.</param>
    /// <param name="level">The level of the road, or -1 if there is none.</param>
    public bool TryGetRoadLevel(int blockId, int roadIndex, out int level)
    {
        level = -1;
        return roads[blockId]?.HasRoad(roadIndex, out level) ?? false;
    }

    /// <summary>A change to the roads in some cells of one block.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class RoadsForSet
    {
        public byte RoadBlockId;

        /// <summary>The new level of the roads. A negative level removes them.</summary>
        public sbyte RoadLevel;

        public List<byte> RoadIndexes = [];
    }

    public sealed class SetRoad : Request
    {
        public RoadsForSet[]? roadsForSet = [];

        /// <summary>The tufts of grass under the new roads, which are removed.</summary>
        public SceneId[] GrassForRemove = [];

        protected override void Process(Roads module)
        {
            if (roadsForSet == null)
                Fail("The request contains no list of roads");
            foreach (var change in roadsForSet)
                if (change?.RoadIndexes == null
                    || change.RoadLevel >= RoadBlock.roadsMasksAmount
                    || change.RoadIndexes.Exists(index => index >= RoadBlock.Cells))
                    Fail("The request contains a road with an invalid level or cell");
            Grass.Instance.RemoveGrass(GrassForRemove);
            module.SetRoads(roadsForSet);
        }
    }
}
