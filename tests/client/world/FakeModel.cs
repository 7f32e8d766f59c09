namespace Corvane.Client.Tests;

/// <summary>A model for tests. When one of its animations plays, the model only stores the animation's name.</summary>
sealed class FakeModel : Component
{
    public string PlayingAnimation { get; private set; } = "";

    public static FBXState State(string name) => new(name, new Clip<FakeModel>(1, (model, _) => model.PlayingAnimation = name));
}
