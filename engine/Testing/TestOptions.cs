namespace Engine.Testing;

public sealed record TestOptions
{
    public Vector2 WindowSize { get; init; } = new(1280, 720);

    /// <summary>The duration of each frame on the app's clock, in seconds.</summary>
    public float FrameTime { get; init; } = 1 / 60f;

    /// <summary>Whether frames are drawn. Tests that need no pictures are faster without.</summary>
    public bool Draws { get; init; } = true;

    public string ContentFolder { get; init; } = "content";
    public IReadOnlyList<System.Reflection.Assembly> TemplateAssemblies { get; init; } = [];
}
