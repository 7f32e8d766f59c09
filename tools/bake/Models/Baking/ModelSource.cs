namespace Corvane.Bake.Models;

/// <summary>Which part of a model is visible in its picture for shops and lists: nothing (no picture), the whole model, or a face.</summary>
enum PictureKind { None, Whole, Portrait }

/// <summary>The name of a model, and how to build and bake it.</summary>
sealed record ModelSource(string Name, Action<Kit> Build)
{
    /// <summary>How much corners and undersides are darkened, from 0 to 1.</summary>
    public float Shade { get; init; } = .5f;

    /// <summary>How many times an edge may be halved, so that shaded areas look smooth. With 0, the model gets no additional triangles.</summary>
    public int ShadeDetail { get; init; } = 4;

    public IReadOnlyList<Movement> Movements { get; init; } = [];
    public PictureKind Picture { get; init; } = PictureKind.Whole;

    /// <summary>The model whose random details this one copies, such as the full-grown tree for a young one. Null if it has its own.</summary>
    public string? Twin { get; init; }

    /// <summary>Builds the full shape, and the simplified one that the game shows while the model is small on the screen.</summary>
    public (Kit Near, Kit Far) BuildBoth()
    {
        var (near, far) = (new Kit(Twin ?? Name), new Kit(Twin ?? Name, isFar: true));
        Build(near);
        Build(far);
        return (near, far);
    }
}
