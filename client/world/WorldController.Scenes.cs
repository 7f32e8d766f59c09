using Corvane.Gui;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Shell;

namespace Corvane.World;

// Which place the player sees, and the way from one to another.
public sealed partial class WorldController
{
    /// <summary>Where each player begins.</summary>
    public const string DEFAULT_SCENE_NAME = "HomeScene";

    readonly Dictionary<Type, WorldGlobalComponent> _globalComponents = [];

    /// <summary>The player goes home.</summary>
    public readonly record struct OnChangeSceneToHome : EventManager.IEvent;

    /// <summary>Null while one goes and the next one comes.</summary>
    public GameScene? CurrentScene { get; private set; }

    public bool IsAtHome => CurrentScene?.Object.Scene?.Name == DEFAULT_SCENE_NAME;

    /// <summary>Offers may be for one place only.</summary>
    public PromoLocationType CurrentPromoLocation => IsAtHome ? PromoLocationType.Home : PromoLocationType.Expedition;

    public static Task PreloadDefaultGameScene() => Task.WhenAll(Features.All<Place>().Select(place => place.Preload?.Invoke() ?? Task.CompletedTask));

    public T? GetGlobalComponent<T>() where T : WorldGlobalComponent => (T?)_globalComponents.GetValueOrDefault(typeof(T));

    public IEnumerable<WorldGlobalComponent> GetGlobalComponents() => _globalComponents.Values;

    /// <summary>Makes anew what outlives the scenes.</summary>
    public void InitWorldGlobalComponents()
    {
        ClearGlobalComponents();
        foreach (var part in Features.All<GlobalComponent>())
        {
            var component = part.Create();
            _globalComponents.Add(component.Type, component);
            component.WorldLoaded();
        }
    }

    /// <summary>Shows a place in place of the one before, if there is one. The view is dark meanwhile.</summary>
    /// <param name="progress">Told how far it has come.</param>
    /// <param name="sceneName">Null is the farm.</param>
    public async Task LoadScene(LoadingProgress? progress = null, string? sceneName = null)
    {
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

    async Task LoadSceneInternal(LoadingProgress? progress, string? sceneName)
    {
        CheckAlive();
        var scene = CreateScene(sceneName ?? DEFAULT_SCENE_NAME);
        CurrentScene = scene;
        App.Scenes.Create(sceneName ?? DEFAULT_SCENE_NAME).Add(scene);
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

    /// <summary>Leads the player to the map of an expedition, or home.</summary>
    /// <param name="access">Null is the farm.</param>
    /// <param name="force">Builds the place anew if they are there already.</param>
    public Task ChangeScene(ENodeSceneAccess? access = null, bool force = false) => ChangeScene(access?.scene?.sceneName, force, async () =>
    {
        await new ExpeditionScenes.Warp { access = access };
    });

    /// <summary>Leads the player to another place, behind the loading screen. If the way is closed they stay where they were.</summary>
    /// <param name="sceneName">Null is the farm.</param>
    /// <param name="force">Builds the place anew if they are there already.</param>
    /// <param name="leave">Tells the profile where they go. It may refuse.</param>
    public async Task ChangeScene(string? sceneName, bool force = false, Func<Task>? leave = null)
    {
        if (CurrentScene?.Object.Scene!.Name is not { } before || before == (sceneName ?? DEFAULT_SCENE_NAME) && !force)
            return;
        await ChangeScene(before, sceneName, leave);
        AutoScreenSystem.TryShowScreens().Forget();
    }

    async Task ChangeScene(string before, string? sceneName, Func<Task>? leave)
    {
        var progress = new LoadingProgress(.1f);
        var accessBefore = ExpeditionScenes.InstanceReadonly is { scene: { } map } scenes ? scenes.progress[map]?.access : null;
        using var screensLocked = AutoScreenSystem.Lock();
        using var locked = ScreenController.LockScreen();
        bool isGoingHome = (sceneName ?? DEFAULT_SCENE_NAME) == DEFAULT_SCENE_NAME;
        using var covered = LoadingScreen.Show(progress, useDefaultLoader: isGoingHome, out var loadingScreen);
        if (!isGoingHome)
            loadingScreen.ShowHints();
        using (progress.SetProgress(.15f, "UI", child: null))
            await ScreenController.Instance.CloseAllScreens();
        CheckAlive();
        try
        {
            using (progress.SetProgress(.45f, "U", child: null))
                await UnloadCurrentScene();
            using (progress.SetProgress(.95f, "L", out var loading))
            {
                await (leave?.Invoke() ?? Task.CompletedTask);
                await LoadSceneInternal(loading, sceneName);
            }
        }
        catch when (!IsDestroyed)
        {
            // Without any place the game would be dead.
            try
            {
                await UnloadCurrentScene();
                await new ExpeditionScenes.Warp { access = accessBefore };
                await LoadSceneInternal(null, before);
            }
            catch (Exception failure) when (!IsDestroyed)
            {
                Log.Exception(failure, this);
                Initialization.RestartGame().Forget();
            }
            throw;
        }
        finally
        {
            using (progress.SetProgress(1, "W", child: null))
                await loadingScreen.WaitProgress();
        }
    }

    /// <summary>Names come from configuration: only places that exist can be shown.</summary>
    static GameScene CreateScene(string name) =>
        Features.All<Place>().Select(place => place.Create(name)).FirstOrDefault(scene => scene != null) ?? throw new ArgumentException($"There is no scene '{name}'");

    /// <summary>A restart of the game takes the controller away, perhaps on the way to another place.</summary>
    void CheckAlive()
    {
        if (IsDestroyed)
            throw new OperationCanceledException("The world is gone.");
    }

    void ClearGlobalComponents()
    {
        foreach (var component in _globalComponents.Values)
            component.Dispose();
        _globalComponents.Clear();
    }
}
