using Corvane.World;

namespace Corvane.Farm;

/// <summary>The animals of a pen, one for each of its slots.</summary>
/// <param name="createSlot">Makes the view of an animal that stands there and looks that way, in degrees.</param>
public sealed class AnimalSlotManager(Func<Vector3, float, AnimalSlotView> createSlot) : Component
{
    /// <summary>Where animals stand in a pen, in cells from its middle, and where they look.</summary>
    static readonly (float X, float Y, float Turn)[] Places =
        [(-.85f, .65f, 20), (.15f, .75f, 150), (.9f, .5f, 250), (-.35f, 1.15f, 100), (.7f, 1.15f, 310), (-1.1f, 1.15f, 200)];

    /// <summary>At these seconds of its idling an animal makes a good picture.</summary>
    const float SampleTime = 4;

    static readonly ShaderValueName Tint = "_Color";

    readonly List<AnimalSlotView> _slots = [];
    RecipeHostAnimals? _host;

    public IReadOnlyList<AnimalSlotView> Slots => _slots;

    /// <summary>One of the animals for a picture of the pen, in which nobody lives yet. It stands still.</summary>
    /// <param name="animalVariations">Names of the models that take turns.</param>
    /// <param name="slot">Where it stands.</param>
    public static async Task<SceneObject> CreateSample(string[] animalVariations, int slot)
    {
        var model = await App.Assets.LoadAsync<Model>(animalVariations[slot % animalVariations.Length]);
        var animal = model.Build();
        (animal.Position, animal.Angles) = (GetPlace(slot), new(0, Places[slot].Turn, 0));
        if (model.Clip("idle") is { } idle)
            animal.GetBelow<ModelParts>(inactive: true)!.ShowAt(idle, SampleTime);
        return animal;
    }

    protected override void OnCreate() => Object.GetOrAdd<RenderGroup>();

    public Task SetRecipeHost(RecipeHostAnimals host)
    {
        _host = host;
        for (int i = _slots.Count; i < Math.Min(host.MaxSlotCount, Places.Length); i++)
            _slots.Add(Object.AddChild(createSlot(GetPlace(i), Places[i].Turn)));
        return UpdateState();
    }

    /// <summary>They live on closed land, in its shade.</summary>
    public void SetLockedState(bool isLocked) =>
        Object.Get<RenderGroup>()!.Values.Set(Tint, isLocked && GlobalContent.instance is { } looks ? looks.vignetteColor : Color.White);

    /// <summary>Shows what each animal does now.</summary>
    public Task UpdateState() => _host is { } host
        ? Task.WhenAll(_slots.Select((slot, id) => slot.SetData(host, id)))
        : Task.CompletedTask;

    static Vector3 GetPlace(int slot) => FieldSpace.ToWorld(new(Places[slot].X, Places[slot].Y));
}
