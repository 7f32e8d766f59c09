namespace Corvane.Bake.Models;

/// <summary>The picture that shops and lists show of a model.</summary>
enum PictureKind { None, Whole, Portrait }

/// <summary>A model by name and how to build it.</summary>
sealed record ModelSource(string Name, Action<Kit> Build)
{
    /// <summary>How dark corners are.</summary>
    public float Shade { get; init; } = .5f;

    /// <summary>How often an edge may be halved to follow the shade; 0 for thin plants, which would only grow heavy.</summary>
    public int ShadeDetail { get; init; } = 4;

    public IReadOnlyList<Movement> Movements { get; init; } = [];
    public PictureKind Picture { get; init; } = PictureKind.Whole;

    /// <summary>The model that it shares all accidents with, so that one can turn into the other. Null for accidents of its own.</summary>
    public string? Twin { get; init; }

    /// <summary>The full shape and the plainer one for the map.</summary>
    public (Kit Near, Kit Far) BuildBoth()
    {
        var (near, far) = (new Kit(Twin ?? Name), new Kit(Twin ?? Name, isFar: true));
        Build(near);
        Build(far);
        return (near, far);
    }
}
