namespace Corvane.Client.Tests;

/// <summary>A popup with two designs, each in a scene of its own. The scene of the usual design also contains <see cref="RightPopup"/>.</summary>
[SceneName(LeftPopup.UsualScene), SceneProvider(typeof(Season))]
sealed class LeftPopup : TestScreen
{
    public const string UsualScene = "Pair", WinterScene = "Winter";

    // The engine finds these methods by the names of the scenes.

    [Template(UsualScene)]
    public static Panel Build() => new() { Children = [new LeftPopup(), new RightPopup()] };

    [Template(WinterScene)]
    public static LeftPopup BuildWinter() => new() { Object = { Name = WinterScene } };

    /// <summary>Chooses the design of the popup when it is loaded.</summary>
    public sealed class Season : ISceneProvider
    {
        /// <summary>Whether the popup has its winter design. A test that sets this must reset it at its end.</summary>
        public static bool IsWinter { get; set; }

        /// <summary>Returns null for the usual design, which has the scene in the popup's <see cref="SceneNameAttribute"/>.</summary>
        public Task<AssetReferenceScene?> GetSceneRef(string name) =>
            Task.FromResult(IsWinter ? new AssetReferenceScene { guid = WinterScene } : null);
    }
}

/// <summary>The second popup in the usual scene of <see cref="LeftPopup"/>. Both are loaded and unloaded together.</summary>
[SceneName(LeftPopup.UsualScene)]
sealed class RightPopup : TestScreen;
