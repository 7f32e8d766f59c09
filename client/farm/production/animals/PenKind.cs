using Corvane.World;

namespace Corvane.Farm;

/// <summary>What differs between the kinds of pens: the animals, and the row of bowls from which they eat.</summary>
/// <param name="Animals">The names of the animals' models. If there are several, neighbouring slots have different ones.</param>
/// <param name="Size">The scale of the animals and their bowls. It is small enough for all animals of a full pen.</param>
/// <param name="Depth">The distance from the centre of the pen to the front row, towards the front, in cells. The fence must not hide the bowls.</param>
/// <param name="Gap">How far the back row stands behind the front row, in cells.</param>
/// <param name="CreateSlot">Creates an animal from the names of its models, or null for the usual view.</param>
public sealed record PenKind(
    string[] Animals, float Size = .65f, float Depth = .8f, float Gap = .5f, Func<string[], AnimalSlotView>? CreateSlot = null)
{
    /// <summary>The distance from the centre of a row to its ends, in cells.</summary>
    const float RowEnd = 1.12f;

    /// <summary>The place of each slot. The animals in the back row stand in the gaps of the front row. No pen has more slots.</summary>
    /// <remarks>Share is the position along the row, from 0 to 1. Turn is a small rotation in degrees, so that the animals don't stand in parallel.</remarks>
    static readonly (bool IsInFront, float Share, float Turn)[] Places =
    [
        (true, 0, 3), (true, .4f, -4), (true, .8f, 2),
        (false, .2f, -2), (false, .6f, 4), (false, 1, -3)
    ];

    /// <summary>Adds a motionless animal to the model of a pen for a picture, and mirrors both. The animal stands in the middle of the back row.</summary>
    public async Task AddSample(SceneObject pen)
    {
        const int SampleSlot = 4;
        var model = await App.Assets.LoadAsync<Model>(Animals[SampleSlot % Animals.Length]);
        var animal = model.Build();
        animal.Position = AnimalSlotView.GetEatingPosition(model);
        if (model.Clip("idle") is { } idle)
            animal.GetBelow<ModelParts>(inactive: true)!.ShowAt(idle, time: 4);
        var sample = pen.AddChild(new SceneObject { Children = [animal] });
        Place(sample, SampleSlot);
        pen.Scale = new(-1, 1, 1);
    }

    /// <summary>Moves an animal with its bowl to the place of its slot.</summary>
    public void Place(SceneObject animal, int slot)
    {
        var (isInFront, share, turn) = Places[slot];
        animal.Position = FieldSpace.ToWorld(new(float.Lerp(-RowEnd, RowEnd, share), isInFront ? Depth : Depth - Gap));
        animal.Angles = new(0, turn, 0);
        animal.Scale = new(Size);
    }
}
