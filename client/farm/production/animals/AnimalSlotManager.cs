using Corvane.World;

namespace Corvane.Farm;

/// <summary>The animals of a pen, one for each of its slots.</summary>
public sealed class AnimalSlotManager(string[] animalVariations) : Component
{
    /// <summary>Where animals stand in a pen, in cells from its middle, and where they look.</summary>
    static readonly (float X, float Y, float Turn)[] Places =
        [(-.85f, .65f, 20), (.15f, .75f, 150), (.9f, .5f, 250), (-.35f, 1.15f, 100), (.7f, 1.15f, 310), (-1.1f, 1.15f, 200)];

    readonly List<AnimalSlotView> _slots = [];
    RecipeHostAnimals? _host;

    public IReadOnlyList<AnimalSlotView> Slots => _slots;

    protected override void OnCreate() => Object.GetOrAdd<RenderGroup>();

    public Task SetRecipeHost(RecipeHostAnimals host)
    {
        _host = host;
        for (int i = _slots.Count; i < Math.Min(host.MaxSlotCount, Places.Length); i++)
            _slots.Add(Object.AddChild(new AnimalSlotView(animalVariations, FieldSpace.ToWorld(new(Places[i].X, Places[i].Y)), Places[i].Turn)));
        return UpdateState();
    }

    /// <summary>Shows what each animal does now.</summary>
    public Task UpdateState() => _host is { } host
        ? Task.WhenAll(_slots.Select((slot, id) => slot.SetData(host, id)))
        : Task.CompletedTask;
}
