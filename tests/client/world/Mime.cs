namespace Corvane.Client.Tests;

/// <summary>A model for tests. When one of its animations plays, the model only stores the animation's name.</summary>
sealed class Mime : Component
{
    public string Doing { get; private set; } = "";

    public static FBXState State(string name) => new(name, new Clip<Mime>(1, (mime, _) => mime.Doing = name));
}
