namespace Corvane.Client.Tests;

/// <summary>A model that only tells which of its movements plays.</summary>
sealed class Mime : Component
{
    public string Doing { get; private set; } = "";

    public static FBXState State(string name) => new(name, new Clip<Mime>(1, (mime, _) => mime.Doing = name));
}
