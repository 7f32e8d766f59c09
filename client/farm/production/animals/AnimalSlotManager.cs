using Corvane.World;

namespace Corvane.Farm;

/// <summary>The animals of a pen, one for each slot.</summary>
/// <param name="row">The row of bowls from which the animals eat.</param>
public sealed class AnimalSlotManager(Func<AnimalSlotView> createSlot, AnimalSlotManager.Row row) : Component
{
    /// <summary>The two ends of the row of bowls, in cells from the centre of the pen.</summary>
    const float HolderPoint1 = -1.12f, HolderPoint2 = 1.12f;

    /// <summary>Each animal's position along the row, from 0 to 1, and its rotation in degrees. The second half is in the gaps behind the others.</summary>
    static readonly (float Share, float Turn)[] Positions = [(0, 3), (.4f, -4), (.8f, 2), (.2f, -2), (.6f, 4), (1, -3)];

    /// <summary>The moment of the idle animation that pictures of an animal show, in seconds.</summary>
    const float SampleTime = 4;

    readonly List<AnimalSlotView> _slots = [];
    RecipeHostAnimals? _host;

    /// <summary>The position and the scale of the bowls in a pen.</summary>
    /// <param name="Depth">The distance from the centre of the pen to the row, towards the front, in cells.</param>
    /// <param name="Size">The scale of the animals and their bowls. It is small enough for all animals of a full pen.</param>
    public readonly record struct Row(float Depth, float Size, float Gap = .5f);

    public IReadOnlyList<AnimalSlotView> Slots => _slots;

    /// <summary>Creates a motionless animal for a picture of a pen that the player doesn't have yet.</summary>
    /// <param name="animalVariations">The names of the animals' models, which differ between neighbouring slots.</param>
    /// <param name="row">The row of bowls at which the animal stands.</param>
    public static async Task<SceneObject> CreateSample(string[] animalVariations, Row row, int slot)
    {
        var model = await App.Assets.LoadAsync<Model>(animalVariations[slot % animalVariations.Length]);
        var animal = model.Build();
        animal.Position = AnimalSlotView.GetEatingPosition(model);
        if (model.Clip("idle") is { } idle)
            animal.GetBelow<ModelParts>(inactive: true)!.ShowAt(idle, SampleTime);
        return Place(new SceneObject { Children = [animal] }, row, slot);
    }

    public Task SetRecipeHost(RecipeHostAnimals host)
    {
        _host = host;
        for (int i = _slots.Count; i < Math.Min(host.MaxSlotCount, Positions.Length); i++)
        {
            _slots.Add(Object.AddChild(createSlot()));
            Place(_slots[i].Object, row, i);
        }
        return UpdateState();
    }

    public Task UpdateState() => _host is { } host
        ? Task.WhenAll(_slots.Select((slot, id) => slot.SetData(host, id)))
        : Task.CompletedTask;

    static SceneObject Place(SceneObject animal, Row row, int slot)
    {
        var (share, turn) = Positions[slot];
        animal.Position = FieldSpace.ToWorld(new(float.Lerp(HolderPoint1, HolderPoint2, share), slot < Positions.Length / 2 ? row.Depth : row.Depth - row.Gap));
        (animal.Angles, animal.Scale) = (new(0, turn, 0), new(row.Size));
        return animal;
    }
}
