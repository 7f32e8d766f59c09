using Corvane.World;

namespace Corvane.Farm;

/// <summary>A kind of object that covers closed land, such as a pine or a stone.</summary>
public sealed class ObstacleTypes
{
    public string alias = "";

    /// <summary>The models of this kind. Each object has a random one of them.</summary>
    public AssetReferenceGameObject[] obstacles = [];

    /// <summary>The smallest and the largest horizontal scale of an object, along the x and the z axis. Heights aren't scaled.</summary>
    public Vector2 minSize = Vector2.One, maxSize = Vector2.One;

    /// <summary>Whether the objects move in the wind.</summary>
    public bool sways;

    /// <summary>The number of objects in a cell with the maximum density.</summary>
    public int count = 1;

    /// <summary>The loaded models, in the order of <see cref="obstacles"/>.</summary>
    public IReadOnlyList<Model> Objects { get; private set; } = [];

    public async Task Initialize() => Objects = [.. (await Task.WhenAll(obstacles.Select(reference => reference.Load<Model>()))).OfType<Model>()];

    public Model GetRandomObject(ref ScatterRandom random) => Objects[random.Index(Objects.Count)];

    public Vector2 GetRandomSize(ref ScatterRandom random) => new(random.Range(minSize.X, maxSize.X), random.Range(minSize.Y, maxSize.Y));
}
