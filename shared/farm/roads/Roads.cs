namespace Corvane.Modules;

/// <summary>The roads that the player has laid on the farm.</summary>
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

    /// <param name="blockId">The block of cells.</param>
    /// <param name="roadIndex">The cell within the block.</param>
    /// <param name="level">The kind of road; -1 where there is none.</param>
    public bool TryGetRoadLevel(int blockId, int roadIndex, out int level)
    {
        level = -1;
        return roads[blockId]?.HasRoad(roadIndex, out level) ?? false;
    }

    /// <summary>A change of some cells of one block.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class RoadsForSet
    {
        public byte RoadBlockId;

        /// <summary>A negative level erases.</summary>
        public sbyte RoadLevel;

        public List<byte> RoadIndexes = [];
    }

    public sealed class SetRoad : Request
    {
        public RoadsForSet[]? roadsForSet = [];

        /// <summary>Tufts under the new roads.</summary>
        public SceneId[] GrassForRemove = [];

        protected override void Process(Roads module)
        {
            if (roadsForSet == null)
                Fail("No roads");
            foreach (var change in roadsForSet)
                if (change?.RoadIndexes == null || change.RoadLevel >= RoadBlock.roadsMasksAmount || change.RoadIndexes.Exists(index => index >= RoadBlock.Cells))
                    Fail("No such road");
            Grass.Instance.RemoveGrass(GrassForRemove);
            module.SetRoads(roadsForSet);
        }
    }
}
