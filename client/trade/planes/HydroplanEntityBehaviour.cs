using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Services;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Trade;

/// <summary>The pier of the hydroplanes, with a <see cref="HydroplanePlaneView"/> for each of the player's planes.</summary>
public sealed class HydroplanEntityBehaviour : CityBuildingBehaviour
{
    readonly List<HydroplanePlaneView> _slots = [];

    /// <summary>The islands with unmet requirements, until analytics know that they are met. The values report when they are.</summary>
    readonly Dictionary<HydroplaneIslandData, IAwaitable> _awaitableByIsland = [];

    static Hydroplanes Module => Hydroplanes.InstanceReadonly;

    /// <summary>Plays an animation by its name. The names "leave" and "return" move the first plane, for scenarios.</summary>
    public override async Task<bool> PlayAnimatorAnimAsync(string name)
    {
        var plane = _slots.FirstOrDefault();
        if (plane != null && name == "leave")
            await plane.Leave();
        else if (plane != null && name == "return")
            plane.Return();
        else
            return await base.PlayAnimatorAnimAsync(name);
        return true;
    }

    protected override async Task ShowBuildingScreen()
    {
        if (isBuilt)
            await ScreenController.Screen<HydroplanScreen>().Show().WaitForClose();
        else
            await OfferToBuild();
    }

    protected override async Task OnSpawn()
    {
        foreach (var island in HydroplaneData.Instance.Islands)
            if (!Module.IsIslandBought(island) && island.GetRequirement() is { } missing)
            {
                var availability = Await.GetAwaiter(missing);
                _awaitableByIsland[island] = availability;
                availability.OnCompleted(OnIslandPrerequisitesCompleted);
            }
        OwnWhileSpawned(Hydroplanes.Follow(OnHydroplaneChanged));
        await base.OnSpawn();
    }

    protected override void OnDespawn()
    {
        foreach (var waiting in _awaitableByIsland.Values)
            waiting.Cancel(OnIslandPrerequisitesCompleted);
        _awaitableByIsland.Clear();
        _slots.ForEach(plane => plane.Despawn());
        base.OnDespawn();
    }

    protected override EntityView CreateView(SceneObject model) => new HydroplaneEntityView(model);

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        OnHydroplaneChanged();
    }

    void OnHydroplaneChanged()
    {
        if (View.Alive() is not HydroplaneEntityView view)
            return;
        view.SetHydroplaneBuildingLevel(Module.CurrentPlaneCount);
        int count = Math.Min(Module.CurrentPlaneCount, LandData.Instance.planeBerths.Length);
        for (int i = 0; i < count; i++)
            UpdateSlot(i);
    }

    /// <summary>Shows the current state of a plane. Adds its view if the player has just bought it.</summary>
    void UpdateSlot(int index)
    {
        if (index == _slots.Count)
        {
            _slots.Add(Object.AddChild(new HydroplanePlaneView(this, index)));
            _slots[index].Spawn(Scene!).Forget();
        }
        _slots[index].UpdateView();
    }

    void OnIslandPrerequisitesCompleted()
    {
        foreach (var (island, _) in _awaitableByIsland.Where(pair => pair.Value.IsCompleted).ToArray())
        {
            SendIslandAnalytic(island.itemId);
            _awaitableByIsland.Remove(island);
        }
    }

    /// <summary>Tells analytics that the player can buy an island. Each island is reported only once, even after a restart.</summary>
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
        /// <summary>The islands that were already reported to analytics as available.</summary>
        public List<ItemId> openedIsland = [];
    }
}
