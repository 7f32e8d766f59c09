using Corvane.Services;

namespace Corvane.Trade;

// Reports to analytics which islands the player can buy. Each island is reported only once, even after a restart.
public sealed partial class HydroplanEntityBehaviour
{
    /// <summary>The islands that weren't available when the game started and aren't reported yet. The values complete when the player can buy them.</summary>
    readonly Dictionary<HydroplaneIslandData, IAwaitable> _awaitableByIsland = [];

    void FollowIslands()
    {
        foreach (var island in HydroplaneData.Instance.Islands)
            if (!Module.IsIslandBought(island) && island.GetRequirement() is { } missing)
            {
                var availability = Await.GetAwaiter(missing);
                _awaitableByIsland[island] = availability;
                availability.OnCompleted(OnIslandPrerequisitesCompleted);
                OwnWhileSpawned(() => availability.Cancel(OnIslandPrerequisitesCompleted));
            }
    }

    void OnIslandPrerequisitesCompleted()
    {
        foreach (var (island, _) in _awaitableByIsland.Where(pair => pair.Value.IsCompleted).ToArray())
        {
            SendIslandAnalytic(island.itemId);
            _awaitableByIsland.Remove(island);
        }
    }

    static void SendIslandAnalytic(ItemId island)
    {
        var told = Storage.Player().openedIsland;
        if (told.Contains(island))
            return;
        told.Add(island);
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
