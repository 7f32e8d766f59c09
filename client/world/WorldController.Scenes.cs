using Corvane.Gui;
using Corvane.Services;

namespace Corvane.World;

// Loads and unloads scenes. The game uses LoadScene when it starts. After that, the part Travel takes the player from one scene to another.
public sealed partial class WorldController
{
    /// <summary>The name of the scene with the farm and the town, in which every player starts.</summary>
    public const string DEFAULT_SCENE_NAME = "HomeScene";

    /// <summary>The scene that is shown or loading. Null after one scene was unloaded and before the next one is created.</summary>
    public GameScene? CurrentScene { get; private set; }

    public bool IsAtHome => CurrentSceneName == DEFAULT_SCENE_NAME;

    /// <summary>The location of the player, to which promotions can be limited: the farm or an expedition.</summary>
    public PromoLocationType CurrentPromoLocation => IsAtHome ? PromoLocationType.Home : PromoLocationType.Expedition;

    string? CurrentSceneName => CurrentScene?.Object.Scene?.Name;

    /// <summary>Loads the assets for the first view of the farm.</summary>
    public static Task PreloadDefaultGameScene() =>
        Task.WhenAll(Features.All<SceneFactory>().Select(factory => factory.Preload?.Invoke() ?? Task.CompletedTask));

    /// <summary>Loads a scene, or the farm if the name is null. If another one is shown, the window is dark until the new one has replaced it.</summary>
    public Task LoadScene(LoadingProgress? progress = null, string? sceneName = null)
    {
        return CurrentScene == null ? ReplaceScene() : ScreenController.Fade.Over(ReplaceScene);

        async Task ReplaceScene()
        {
            await UnloadCurrentScene();
            await LoadSceneInternal(progress, sceneName ?? DEFAULT_SCENE_NAME);
        }
    }

    public async Task UnloadCurrentScene()
    {
        EndGesture(touchUp: false);
        if (CurrentScene is not { } scene)
            return;
        scene.OnUnloadScene();
        CurrentScene = null;
        await scene.Object.Scene!.UnloadAsync();
    }

    /// <summary>Creates a scene and loads it. The world isn't drawn meanwhile.</summary>
    async Task LoadSceneInternal(LoadingProgress? progress, string sceneName)
    {
        CheckAlive();
        var scene = CreateScene(sceneName);
        // Set before the scene loads, because its components already use it.
        CurrentScene = scene;
        App.Scenes.Create(sceneName).Add(scene);
        CameraController.SetScene(scene);
        _cameras.SetLoadingMode(true);
        using var end = new Finally(() => _cameras.Alive()?.SetLoadingMode(false));
        await scene.LoadScene(progress);
        scene.StartRoutine(PerfomanceUtils.ScenePerformanceMeasure(Object));
    }

    static GameScene CreateScene(string name) =>
        Features.All<SceneFactory>().Select(factory => factory.Create(name)).FirstOrDefault(scene => scene != null)
        ?? throw new ArgumentException($"There is no scene '{name}'");

    void CheckAlive()
    {
        if (IsDestroyed)
            throw new OperationCanceledException("The game has restarted while a scene was loading.");
    }
}
