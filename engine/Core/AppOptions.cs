namespace Engine;

/// <summary>The settings with which an app starts.</summary>
public sealed record AppOptions
{
    public required string Title { get; init; }

    /// <summary>The name of the app's own folder inside the user's data folder.</summary>
    public required string DataFolder { get; init; }

    public string ContentFolder { get; init; } = "content";
    public Vector2 WindowSize { get; init; } = new(1280, 720);

    /// <summary>The smallest size that the player can give the window, in pixels at a display scale of 1.</summary>
    public Vector2 SmallestWindow { get; init; }

    /// <summary>How many milliseconds of each frame may be used for posted work and resumed tasks. The rest waits for the next frame.</summary>
    public float TaskBudget { get; init; } = 3;

    /// <summary>Returns the title and text of a message box for players. Called if files of the app are missing, damaged or locked at its start.</summary>
    public Func<Exception, (string Title, string Message)> DescribeDamage { get; init; } = failure => ("This can't start", failure.Message);

    /// <summary>The assemblies in which the engine looks for templates (<see cref="TemplateAttribute"/>) and for classes of <see cref="DataAsset"/>s.</summary>
    public IReadOnlyList<System.Reflection.Assembly> TemplateAssemblies { get; init; } = [];
}
