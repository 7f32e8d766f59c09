namespace Corvane.Modules;

/// <summary>The pier, whose planes fly to islands for rare goods.</summary>
public sealed partial class Hydroplanes : Module<Hydroplanes>
{
    /// <summary>Null before the pier is built.</summary>
    public Plane?[]? planes { get; internal set; }

    /// <summary>Planes beyond those that come with the pier.</summary>
    public int planesBought { get; internal set; }

    /// <summary>Flights that were unloaded whole.</summary>
    public int awardsTaken { get; internal set; }

    /// <summary>When each bought island is ready; null until the first is bought.</summary>
    public ItemIdCollection<Timestamp>? boughtIslands { get; internal set; }

    /// <summary>A plane. All but <see cref="lastComeBackTime"/> is null while it waits at the pier.</summary>
    [SharedSerializable]
    public sealed class Plane
    {
        public AwardStack[]? award { get; internal set; }

        public Timestamp finishTime { get; internal set; }

        public HydroplaneIslandData? island { get; internal set; }

        /// <summary>The return of the last flight, or the plane's purchase.</summary>
        public Timestamp lastComeBackTime { get; internal set; }
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class AwardStack
    {
        public int expForEachItem;
        public ItemStack award;

        /// <summary>Unloaded.</summary>
        public bool done;
    }
}
