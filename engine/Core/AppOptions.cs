namespace Engine;

/// <summary>How an app starts.</summary>
public sealed record AppOptions
{
    public required string Title { get; init; }

    /// <summary>Name of the folder below the user's data folder.</summary>
    public required string DataFolder { get; init; }

    public string ContentFolder { get; init; } = "content";
    public Vector2 WindowSize { get; init; } = new(1280, 720);

    /// <summary>The player can't make the window smaller.</summary>
    public Vector2 SmallestWindow { get; init; }

    /// <summary>Milliseconds a frame may spend on posted work and resumed tasks; the rest waits for the next frame.</summary>
    public float TaskBudget { get; init; } = 3;

    /// <summary>Where <see cref="TemplateAttribute"/>s and classes of <see cref="DataAsset"/>s are looked for.</summary>
    public IReadOnlyList<System.Reflection.Assembly> TemplateAssemblies { get; init; } = [];
}
