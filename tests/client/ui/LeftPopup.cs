namespace Corvane.Client.Tests;

/// <summary>A popup loaded from the same scene as <see cref="RightPopup"/>, or from the scene named <see cref="Season.Name"/> if that isn't null.</summary>
[SceneName("Pair"), SceneProvider(typeof(Season))]
sealed class LeftPopup : TestScreen
{
    /// <summary>Chooses the scene from which the popup is loaded, like a screen with another design for each season.</summary>
    public sealed class Season : ISceneProvider
    {
        /// <summary>The name of the scene, or null for the usual one.</summary>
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
