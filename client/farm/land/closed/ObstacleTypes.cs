using Corvane.World;

namespace Corvane.Farm;

/// <summary>A kind of thing that lies about on closed land.</summary>
public sealed class ObstacleTypes
{
    public string alias = "";

    /// <summary>The models that take turns.</summary>
    public AssetReferenceGameObject[] obstacles = [];

    /// <summary>How large they are along x and z, at least and at most.</summary>
    public Vector2 minSize = Vector2.One, maxSize = Vector2.One;

    /// <summary>The wind moves them.</summary>
    public bool sways;

    /// <summary>On a cell that is full of them.</summary>
    public int count = 1;

    /// <summary>The loaded models, in the order of <see cref="obstacles"/>.</summary>
    public IReadOnlyList<Model> Objects { get; private set; } = [];

    public async Task Initialize() => Objects = [.. (await Task.WhenAll(obstacles.Select(reference => reference.Load<Model>()))).OfType<Model>()];

    public Model GetRandomObject(ref ScatterRandom random) => Objects[random.Index(Objects.Count)];

    public Vector2 GetRandomSize(ref ScatterRandom random) => new(random.Range(minSize.X, maxSize.X), random.Range(minSize.Y, maxSize.Y));
}
