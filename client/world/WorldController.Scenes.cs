using Corvane.Gui;
using Corvane.Services;
using Corvane.Shell;

namespace Corvane.World;

// Loads scenes and takes the player from one to another. The game uses LoadScene when it starts, and ChangeScene after that.
public sealed partial class WorldController
{
    /// <summary>The name of the scene with the farm and the town, in which every player starts.</summary>
    public const string DEFAULT_SCENE_NAME = "HomeScene";

    readonly Dictionary<Type, WorldGlobalComponent> _globalComponents = [];

    /// <summary>The event that is dispatched before the player returns to the farm.</summary>
    public readonly record struct OnChangeSceneToHome : EventManager.IEvent;

    /// <summary>The scene that is shown, or null between two scenes.</summary>
    public GameScene? CurrentScene { get; private set; }

    public bool IsAtHome => CurrentScene?.Object.Scene?.Name == DEFAULT_SCENE_NAME;

    /// <summary>The location of the player, to which promotions can be limited: the farm or an expedition.</summary>
    public PromoLocationType CurrentPromoLocation => IsAtHome ? PromoLocationType.Home : PromoLocationType.Expedition;

    public static Task PreloadDefaultGameScene() =>
        Task.WhenAll(Features.All<SceneFactory>().Select(factory => factory.Preload?.Invoke() ?? Task.CompletedTask));

    public T? GetGlobalComponent<T>() where T : WorldGlobalComponent => (T?)_globalComponents.GetValueOrDefault(typeof(T));

    public IEnumerable<WorldGlobalComponent> GetGlobalComponents() => _globalComponents.Values;

    /// <summary>Creates the components that all scenes share, and disposes the old ones.</summary>
    public void InitWorldGlobalComponents()
    {
        DisposeGlobalComponents();
        foreach (var part in Features.All<GlobalComponent>())
        {
            var component = part.Create();
            _globalComponents.Add(component.Type, component);
            component.WorldLoaded();
        }
    }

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

    async Task LoadSceneInternal(LoadingProgress? progress, string sceneName)
    {
        CheckAlive();
        var scene = CreateScene(sceneName);
        CurrentScene = scene;
        App.Scenes.Create(sceneName).Add(scene);
        CameraController.SetScene(scene);
        _cameras.SetLoadingMode(true);
        try
        {
            await scene.LoadScene(progress);
            scene.StartRoutine(PerfomanceUtils.ScenePerformanceMeasure(Object));
        }
        finally
        {
            _cameras.Alive()?.SetLoadingMode(false);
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

    /// <summary>Takes the player to the map of an expedition, or to the farm if the access is null. Can reload the scene if it is forced.</summary>
    public Task ChangeScene(ENodeSceneAccess? access = null, bool force = false) => ChangeScene(access?.scene?.sceneName, force, async () =>
    {
        await new ExpeditionScenes.Warp { access = access };
    });

    /// <summary>Takes the player to another scene, or to the farm if the name is null. If that fails, it reloads the previous scene and throws.</summary>
    /// <remarks>Does nothing while another scene is loading. <paramref name="leave"/> tells the profile where the player goes, and may fail.</remarks>
    public async Task ChangeScene(string? sceneName, bool force = false, Func<Task>? leave = null)
    {
        sceneName ??= DEFAULT_SCENE_NAME;
        if (CurrentScene?.Object.Scene!.Name is not { } before)
            return;
        bool isThere = before == sceneName;
        if (isThere && !force)
            return;
        await ReplaceScene(before, sceneName, leave);
        AutoScreenSystem.TryShowScreens().Forget();
    }

    async Task ReplaceScene(string before, string sceneName, Func<Task>? leave)
    {
        // The names of the steps in the log of the loading time.
        const string Closing = "UI", Unloading = "U", Loading = "L", Waiting = "W";
        var progress = new LoadingProgress(.1f);
        var accessBefore = ExpeditionScenes.InstanceReadonly is { scene: { } map } scenes ? scenes.progress[map]?.access : null;
        using var screensLocked = AutoScreenSystem.Lock();
        using var locked = ScreenController.LockScreen();
        bool isGoingHome = sceneName == DEFAULT_SCENE_NAME;
        using var covered = LoadingScreen.Show(progress, useDefaultLoader: isGoingHome, out var loadingScreen);
        if (!isGoingHome)
            loadingScreen.ShowHints();
        using (progress.SetProgress(.15f, Closing, child: null))
            await ScreenController.Instance.CloseAllScreens();
        CheckAlive();
        try
        {
            using (progress.SetProgress(.45f, Unloading, child: null))
                await UnloadCurrentScene();
            using (progress.SetProgress(.95f, Loading, out var loading))
            {
                if (leave != null)
                    await leave();
                await LoadSceneInternal(loading, sceneName);
            }
        }
        catch when (!IsDestroyed)
        {
            await ReturnTo(before, accessBefore);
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
            await UnloadCurrentScene();
            await new ExpeditionScenes.Warp { access = access };
            await LoadSceneInternal(null, sceneName);
        }
        catch (Exception failure) when (!IsDestroyed)
        {
            Log.Exception(failure, this);
            Initialization.RestartGame().Forget();
        }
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

    void DisposeGlobalComponents()
    {
        foreach (var component in _globalComponents.Values)
            component.Dispose();
        _globalComponents.Clear();
    }
}
