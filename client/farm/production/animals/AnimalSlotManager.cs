using Corvane.World;

namespace Corvane.Farm;

/// <summary>The animals of a pen, one for each of its slots.</summary>
/// <param name="createSlot">Makes the view of an animal.</param>
/// <param name="row">Where they eat.</param>
public sealed class AnimalSlotManager(Func<AnimalSlotView> createSlot, AnimalSlotManager.Row row) : Component
{
    /// <summary>The bowls stand in a row between these points, in cells from the middle of the pen.</summary>
    const float HolderPoint1 = -1.12f, HolderPoint2 = 1.12f;

    /// <summary>How far along the row each animal eats, and how far it is turned, in degrees. Those of the second half stand behind, in the gaps.</summary>
    static readonly (float Way, float Turn)[] Places = [(0, 3), (.4f, -4), (.8f, 2), (.2f, -2), (.6f, 4), (1, -3)];

    /// <summary>At these seconds of its idling an animal makes a good picture.</summary>
    const float SampleTime = 4;

    readonly List<AnimalSlotView> _slots = [];
    RecipeHostAnimals? _host;

    /// <summary>The row of bowls in a pen.</summary>
    /// <param name="Depth">How far it is before the middle of the pen, in cells.</param>
    /// <param name="Size">Of the animals and their bowls, so that a full pen has room for all.</param>
    /// <param name="Gap">How far behind the row every second animal stands, in cells.</param>
    public readonly record struct Row(float Depth, float Size, float Gap = .5f);

    public IReadOnlyList<AnimalSlotView> Slots => _slots;

    /// <summary>One of the animals for a picture of the pen, in which nobody lives yet. It stands still.</summary>
    /// <param name="animalVariations">Names of the models that take turns.</param>
    /// <param name="row">Where they eat.</param>
    /// <param name="slot">Its place in the row.</param>
    public static async Task<SceneObject> CreateSample(string[] animalVariations, Row row, int slot)
    {
        var model = await App.Assets.LoadAsync<Model>(animalVariations[slot % animalVariations.Length]);
        var animal = model.Build();
        animal.Position = AnimalSlotView.GetPlace(model);
        if (model.Clip("idle") is { } idle)
            animal.GetBelow<ModelParts>(inactive: true)!.ShowAt(idle, SampleTime);
        return Place(new SceneObject { Children = [animal] }, row, slot);
    }

    public Task SetRecipeHost(RecipeHostAnimals host)
    {
        _host = host;
        for (int i = _slots.Count; i < Math.Min(host.MaxSlotCount, Places.Length); i++)
        {
            _slots.Add(Object.AddChild(createSlot()));
            Place(_slots[i].Object, row, i);
        }
        return UpdateState();
    }

    /// <summary>Shows what each animal does now.</summary>
    public Task UpdateState() => _host is { } host
        ? Task.WhenAll(_slots.Select((slot, id) => slot.SetData(host, id)))
        : Task.CompletedTask;

    static SceneObject Place(SceneObject animal, Row row, int slot)
    {
        var (way, turn) = Places[slot];
        animal.Position = FieldSpace.ToWorld(new(float.Lerp(HolderPoint1, HolderPoint2, way), slot < Places.Length / 2 ? row.Depth : row.Depth - row.Gap));
        (animal.Angles, animal.Scale) = (new(0, turn, 0), new(row.Size));
        return animal;
    }
}
