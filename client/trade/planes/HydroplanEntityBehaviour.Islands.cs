using Corvane.Services;

namespace Corvane.Trade;

// Reports to analytics when the player reaches the level of an island. Levels that were reached before the town was loaded aren't reported.
public sealed partial class HydroplanEntityBehaviour
{
    /// <summary>The islands whose level the player hasn't reached yet. Each value completes when the player reaches it.</summary>
    readonly Dictionary<HydroplaneIslandData, IAwaitable> _awaitableByIsland = [];

    void FollowIslands()
    {
        foreach (var island in HydroplaneData.Instance.Islands)
            if (!Hydroplanes.InstanceReadonly.IsIslandBought(island) && island.GetRequirement() is { } missingLevel)
            {
                var levelReached = Await.GetAwaiter(missingLevel);
                _awaitableByIsland[island] = levelReached;
                levelReached.OnCompleted(OnIslandPrerequisitesCompleted);
                OwnWhileSpawned(() => levelReached.Cancel(OnIslandPrerequisitesCompleted));
            }
    }

    /// <summary>Reports all islands whose level has been reached. A new level can be enough for several islands.</summary>
    void OnIslandPrerequisitesCompleted()
    {
        foreach (var (island, _) in _awaitableByIsland.Where(pair => pair.Value.IsCompleted).ToArray())
        {
            SendIslandAnalytic(island.itemId);
            _awaitableByIsland.Remove(island);
        }
    }

    /// <summary>Reports an island, unless this computer has already reported it for this player.</summary>
    static void SendIslandAnalytic(ItemId island)
    {
        var reportedIslands = Storage.Player().openedIsland;
        if (reportedIslands.Contains(island))
            return;
        reportedIslands.Add(island);
        AnalyticsEvent.NewHydroIsland(island).ClientTrack();
    }

    sealed class Storage : LocalStorage.LocalStorageData<HydroplanEntityBehaviour, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>The islands that were already reported.</summary>
        public List<ItemId> openedIsland = [];
    }
}
