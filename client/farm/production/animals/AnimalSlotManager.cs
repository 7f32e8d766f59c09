namespace Corvane.Farm;

/// <summary>The animals of a pen, one for each slot. Slots that the player hasn't bought yet are empty.</summary>
public sealed class AnimalSlotManager(PenKind kind) : Component
{
    readonly List<AnimalSlotView> _slots = [];
    RecipeHostAnimals? _host;

    public IReadOnlyList<AnimalSlotView> Slots => _slots;

    /// <summary>Shows the animals of a pen in their current state. Completes when the models of new animals have loaded.</summary>
    public Task SetRecipeHost(RecipeHostAnimals host)
    {
        _host = host;
        while (_slots.Count < host.MaxSlotCount)
        {
            var slot = kind.CreateSlot?.Invoke(kind.Animals) ?? new(kind.Animals);
            kind.Place(slot.Object, _slots.Count);
            _slots.Add(Object.AddChild(slot));
        }
        return UpdateState();
    }

    /// <summary>Shows the current state of the animals. Does nothing before the first call of <see cref="SetRecipeHost"/>.</summary>
    public Task UpdateState() => _host is { } host
        ? Task.WhenAll(_slots.Select((slot, id) => slot.SetData(host, id)))
        : Task.CompletedTask;
}
