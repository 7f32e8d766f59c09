using Corvane.World;

namespace Corvane.Farm;

/// <summary>The animals of a pen, one for each of its slots.</summary>
/// <param name="createSlot">Makes the view of an animal.</param>
public sealed class AnimalSlotManager(Func<AnimalSlotView> createSlot) : Component
{
    /// <summary>The bowls stand in a row between these points, in cells from the middle of the pen.</summary>
    static readonly Vector2 holderPoint1 = new(-1, 1.1f), holderPoint2 = new(1, 1.1f);

    /// <summary>How far along the row each animal eats, and how far it is turned, in degrees. Those that come later fill the gaps.</summary>
    static readonly (float Way, float Turn)[] Places = [(0, 9), (.4f, -11), (.8f, 7), (.2f, -7), (.6f, 11), (1, -9)];

    /// <summary>At these seconds of its idling an animal makes a good picture.</summary>
    const float SampleTime = 4;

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
        animal.Position = AnimalSlotView.GetPlace(model);
        if (model.Clip("idle") is { } idle)
            animal.GetBelow<ModelParts>(inactive: true)!.ShowAt(idle, SampleTime);
        return Place(new SceneObject { Children = [animal] }, slot);
    }

    public Task SetRecipeHost(RecipeHostAnimals host)
    {
        _host = host;
        for (int i = _slots.Count; i < Math.Min(host.MaxSlotCount, Places.Length); i++)
        {
            _slots.Add(Object.AddChild(createSlot()));
            Place(_slots[i].Object, i);
        }
        return UpdateState();
    }

    /// <summary>Shows what each animal does now.</summary>
    public Task UpdateState() => _host is { } host
        ? Task.WhenAll(_slots.Select((slot, id) => slot.SetData(host, id)))
        : Task.CompletedTask;

    static SceneObject Place(SceneObject animal, int slot)
    {
        var (way, turn) = Places[slot];
        (animal.Position, animal.Angles) = (FieldSpace.ToWorld(Vector2.Lerp(holderPoint1, holderPoint2, way)), new(0, turn, 0));
        return animal;
    }
}
