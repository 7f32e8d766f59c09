namespace Engine.Testing;

public sealed record TestOptions
{
    public Vector2 WindowSize { get; init; } = new(1280, 720);

    /// <summary>Seconds that each frame takes on the test's clock.</summary>
    public float FrameTime { get; init; } = 1 / 60f;

    /// <summary>False draws nothing: for tests of rules and life cycles.</summary>
    public bool Draws { get; init; } = true;

    public string ContentFolder { get; init; } = "content";
    public IReadOnlyList<System.Reflection.Assembly> TemplateAssemblies { get; init; } = [];
}
