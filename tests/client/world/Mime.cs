namespace Corvane.Client.Tests;

/// <summary>A model whose animations only store their name.</summary>
sealed class Mime : Component
{
    public string Doing { get; private set; } = "";

    public static FBXState State(string name) => new(name, new Clip<Mime>(1, (mime, _) => mime.Doing = name));
}
