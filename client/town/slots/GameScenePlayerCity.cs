/*
 * Creates an entity for each lot record in the game data, spawns them together, then keeps them
 * current. A change of the town updates all views, a change of the inventory all pins, and a timer
 * the pins of running constructions.
 */
using Corvane.Modules;
using Corvane.World;

namespace Corvane.Town;

/// <summary>The buildings of the town, as entities of the world.</summary>
public sealed class GameScenePlayerCity : WorldComponent<GameScenePlayerCity>
{
    readonly Dictionary<SceneId, CitySlotBehaviour> _slots = [];

    public CitySlotBehaviour? GetSlot(SceneId id) => _slots.GetValueOrDefault(id);

    protected override async Task OnLoadScene()
    {
        foreach (var place in GameData.All<CitySlotInstanceData>())
        {
            var slot = Object.AddChild(new CitySlotBehaviour(place));
            _slots[place.sceneId] = slot;
        }
        // Spawning starts after the loop, so GetSlot already finds every lot meanwhile. The
        // handlers below are added only when all lots have spawned.
        await Task.WhenAll(_slots.Values.Select(slot => slot.Spawn(Scene)));
        PlayerCity.Changed += UpdateSlots;
        Own(() => PlayerCity.Changed -= UpdateSlots);
        Inventory.Changed += UpdatePins;
        Own(() => Inventory.Changed -= UpdatePins);
        Own(VornSchedule.EachSecond(UpdateSites));
    }

    /// <summary>Only building sites look at the clock.</summary>
    void UpdateSites()
    {
        foreach (var (_, slot) in _slots)
            if (slot.Slot is { BuildInProgress: true })
                slot.UpdatePin();
    }

    void UpdatePins()
    {
        foreach (var (_, slot) in _slots)
            slot.UpdatePin();
    }

    void UpdateSlots()
    {
        // The updates aren't awaited, so they can still be running when this method returns.
        foreach (var slot in _slots.Values)
            slot.UpdateView().Forget();
    }
}
