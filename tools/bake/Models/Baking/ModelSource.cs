namespace Corvane.Bake.Models;

/// <summary>A model by name and how to build it.</summary>
sealed record ModelSource(string Name, Action<Kit> Build)
{
    /// <summary>How dark corners are.</summary>
    public float Shade { get; init; } = .5f;

    /// <summary>How often an edge may be halved to follow the shade; 0 for thin plants, which would only grow heavy.</summary>
    public int ShadeDetail { get; init; } = 4;

    public IReadOnlyList<Movement> Movements { get; init; } = [];
}
