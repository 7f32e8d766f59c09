namespace Corvane.Client.Tests;

/// <summary>A popup loaded from the same scene as <see cref="RightPopup"/>, or from the scene named <see cref="Season.Name"/> if that isn't null.</summary>
[SceneName("Pair"), SceneProvider(typeof(Season))]
sealed class LeftPopup : TestScreen
{
    public sealed class Season : ISceneProvider
    {
        public static string? Name { get; set; }

        public Task<AssetReferenceScene?> GetSceneRef(string name) => Task.FromResult(Name == null ? null : new AssetReferenceScene { guid = Name });
    }

    [Template("Pair")]
    public static Panel Build() => new() { Children = [new LeftPopup(), new RightPopup()] };

    [Template("Winter")]
    public static LeftPopup BuildWinter() => new() { Object = { Name = "Winter" } };
}

[SceneName("Pair")]
sealed class RightPopup : TestScreen;
