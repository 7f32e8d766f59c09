using Corvane.World;

namespace Corvane.Farm;

/// <summary>The animals of a pen, one for each slot.</summary>
public sealed class AnimalSlotManager(AnimalSlotManager.PenKind kind) : Component
{
    /// <summary>The two ends of the row of bowls, in cells from the centre of the pen.</summary>
    const float HolderPoint1 = -1.12f, HolderPoint2 = 1.12f;

    /// <summary>Each animal's position along the row, from 0 to 1, and its rotation in degrees. The second half is in the gaps behind the others.</summary>
    static readonly (float Share, float Turn)[] Positions = [(0, 3), (.4f, -4), (.8f, 2), (.2f, -2), (.6f, 4), (1, -3)];

    /// <summary>The slot of the animal in pictures of a pen. It is in the middle of the second half.</summary>
    const int SampleSlot = 4;

    /// <summary>The moment of the idle animation that pictures of an animal show, in seconds.</summary>
    const float SampleTime = 4;

    readonly List<AnimalSlotView> _slots = [];
    RecipeHostAnimals? _host;

    /// <summary>What differs between the kinds of pens: the animals, and the row of bowls from which they eat.</summary>
    /// <param name="Animals">The names of the animals' models, which differ between neighbouring slots.</param>
    /// <param name="Size">The scale of the animals and their bowls. It is small enough for all animals of a full pen.</param>
    /// <param name="Depth">The distance from the centre of the pen to the row, towards the front, in cells. The fence must not hide the bowls.</param>
    /// <param name="Gap">How far the second half of the animals stands behind the first, in cells.</param>
    /// <param name="CreateSlot">Creates an animal from the names of its models, or null for the usual view.</param>
    public sealed record PenKind(
        string[] Animals, float Size = .65f, float Depth = .8f, float Gap = .5f, Func<string[], AnimalSlotView>? CreateSlot = null);

    public IReadOnlyList<AnimalSlotView> Slots => _slots;

    /// <summary>Creates a motionless animal for a picture of a pen that the player doesn't have yet.</summary>
    public static async Task<SceneObject> CreateSample(PenKind kind)
    {
        var model = await App.Assets.LoadAsync<Model>(kind.Animals[SampleSlot % kind.Animals.Length]);
        var animal = model.Build();
        animal.Position = AnimalSlotView.GetEatingPosition(model);
        if (model.Clip("idle") is { } idle)
            animal.GetBelow<ModelParts>(inactive: true)!.ShowAt(idle, SampleTime);
        return Place(new SceneObject { Children = [animal] }, kind, SampleSlot);
    }

    /// <summary>Shows the current state of the pen's animals. Completes when the models of new animals have loaded.</summary>
    public Task SetRecipeHost(RecipeHostAnimals host)
    {
        _host = host;
        for (int i = _slots.Count; i < Math.Min(host.MaxSlotCount, Positions.Length); i++)
        {
            _slots.Add(Object.AddChild(kind.CreateSlot?.Invoke(kind.Animals) ?? new(kind.Animals)));
            Place(_slots[i].Object, kind, i);
        }
        return UpdateState();
    }

    public Task UpdateState() => _host is { } host
        ? Task.WhenAll(_slots.Select((slot, id) => slot.SetData(host, id)))
        : Task.CompletedTask;

    static SceneObject Place(SceneObject animal, PenKind kind, int slot)
    {
        var (share, turn) = Positions[slot];
        float depth = slot < Positions.Length / 2 ? kind.Depth : kind.Depth - kind.Gap;
        animal.Position = FieldSpace.ToWorld(new(float.Lerp(HolderPoint1, HolderPoint2, share), depth));
        (animal.Angles, animal.Scale) = (new(0, turn, 0), new(kind.Size));
        return animal;
    }
}
