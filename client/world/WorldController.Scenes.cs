using Corvane.Gui;
using Corvane.Services;
using Corvane.Shell;

namespace Corvane.World;

// Loads scenes and takes the player from one to another. The game uses LoadScene when it starts, and ChangeScene after that.
public sealed partial class WorldController
{
    /// <summary>The name of the scene with the farm and the town, in which every player starts.</summary>
    public const string DEFAULT_SCENE_NAME = "HomeScene";

    /// <summary>The names of the steps of a change in the log of the loading time.</summary>
    const string ClosingScreens = "UI", Unloading = "U", Loading = "L", Waiting = "W";

    /// <summary>The event that is dispatched before the player returns to the farm.</summary>
    public readonly record struct OnChangeSceneToHome : EventManager.IEvent;

    /// <summary>The scene that is shown or loading. Null after one scene was unloaded and before the next one is created.</summary>
    public GameScene? CurrentScene { get; private set; }

    public bool IsAtHome => CurrentSceneName == DEFAULT_SCENE_NAME;

    /// <summary>The location of the player, to which promotions can be limited: the farm or an expedition.</summary>
    public PromoLocationType CurrentPromoLocation => IsAtHome ? PromoLocationType.Home : PromoLocationType.Expedition;

    string? CurrentSceneName => CurrentScene?.Object.Scene?.Name;

    /// <summary>Loads the assets for the first view of the farm.</summary>
    public static Task PreloadDefaultGameScene() =>
        Task.WhenAll(Features.All<SceneFactory>().Select(factory => factory.Preload?.Invoke() ?? Task.CompletedTask));

    /// <summary>Loads a scene, or the farm if the name is null, and unloads the current one. The screen is dark during the change.</summary>
    public async Task LoadScene(LoadingProgress? progress = null, string? sceneName = null)
    {
        sceneName ??= DEFAULT_SCENE_NAME;
        if (CurrentScene == null)
        {
            await LoadSceneInternal(progress, sceneName);
            return;
        }
        await ScreenController.Fade.FadeOut();
        try
        {
            await UnloadCurrentScene();
            await LoadSceneInternal(progress, sceneName);
        }
        finally
        {
            if (!IsDestroyed)
                await ScreenController.Fade.FadeIn();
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

    public Task ChangeSceneToHome()
    {
        EventManager.Instance.Dispatch(new OnChangeSceneToHome());
        return ChangeScene();
    }

    /// <summary>Takes the player to the map of an expedition, or to the farm if the access is null. If that fails, reloads the old scene and throws.</summary>
    /// <remarks>Wait for the end of one change before you start another. The player can't start one in the meantime, because the screens are locked.</remarks>
    /// <param name="force">Whether to reload the scene if the player is already there.</param>
    public async Task ChangeScene(ENodeSceneAccess? access = null, bool force = false)
    {
        string sceneName = access?.scene?.sceneName ?? DEFAULT_SCENE_NAME;
        bool isThere = CurrentSceneName == sceneName;
        if (CurrentScene == null || isThere && !force)
            return;
        await TravelTo(sceneName, access);
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Closes all screens and replaces the scene, behind the loading screen.</summary>
    async Task TravelTo(string sceneName, ENodeSceneAccess? access)
    {
        // Where the player returns if the change fails.
        string nameBefore = CurrentSceneName!;
        var accessBefore = ExpeditionScenes.InstanceReadonly is { scene: { } map } scenes ? scenes.progress[map]?.access : null;
        var progress = new LoadingProgress(.1f);
        using var screensLocked = AutoScreenSystem.Lock();
        using var locked = ScreenController.LockScreen();
        bool isGoingHome = sceneName == DEFAULT_SCENE_NAME;
        using var covered = LoadingScreen.Show(progress, useDefaultLoader: isGoingHome, out var loadingScreen);
        if (!isGoingHome)
            loadingScreen.ShowHints();
        using (progress.SetProgress(.15f, ClosingScreens, child: null))
            await ScreenController.Instance.CloseAllScreens();
        CheckAlive();
        try
        {
            await ReplaceScene(sceneName, access, progress);
        }
        catch when (!IsDestroyed)
        {
            await ReturnTo(nameBefore, accessBefore);
            throw;
        }
        finally
        {
            using (progress.SetProgress(1, Waiting, child: null))
                await loadingScreen.WaitProgress();
        }
    }

    /// <summary>Loads the previous scene again, because the player can't do anything without one. If that fails, too, restarts the game.</summary>
    async Task ReturnTo(string sceneName, ENodeSceneAccess? access)
    {
        try
        {
            await ReplaceScene(sceneName, access, progress: null);
        }
        catch (Exception failure) when (!IsDestroyed)
        {
            Log.Exception(failure, this);
            Initialization.RestartGame().Forget();
        }
    }

    /// <summary>Unloads the current scene, stores in the profile where the player goes, and loads the scene there.</summary>
    async Task ReplaceScene(string sceneName, ENodeSceneAccess? access, LoadingProgress? progress)
    {
        using (progress?.SetProgress(.45f, Unloading, child: null))
            await UnloadCurrentScene();
        LoadingProgress? loading = null;
        using var step = progress?.SetProgress(.95f, Loading, out loading);
        await new ExpeditionScenes.Warp { access = access };
        await LoadSceneInternal(loading, sceneName);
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

    /// <summary>Creates a scene by its name in the configuration. Throws if no feature knows the name.</summary>
    static GameScene CreateScene(string name) =>
        Features.All<SceneFactory>().Select(factory => factory.Create(name)).FirstOrDefault(scene => scene != null)
        ?? throw new ArgumentException($"There is no scene '{name}'");

    /// <summary>Throws if the controller was destroyed while a scene was loading, because the game restarts.</summary>
    void CheckAlive()
    {
        if (IsDestroyed)
            throw new OperationCanceledException("The game has restarted while a scene was loading.");
    }
}
