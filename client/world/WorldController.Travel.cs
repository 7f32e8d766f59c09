using Corvane.Gui;
using Corvane.Shell;

namespace Corvane.World;

// Takes the player from one scene to another, behind the loading screen.
public sealed partial class WorldController
{
    /// <summary>The event that is dispatched before the player returns to the farm.</summary>
    public readonly record struct OnChangeSceneToHome : EventManager.IEvent;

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
        if (CurrentScene == null || CurrentSceneName == sceneName && !force)
            return;
        using (AutoScreenSystem.Lock())
        using (ScreenController.LockScreen())
            await TravelTo(sceneName, access);
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Closes all screens and replaces the scene.</summary>
    async Task TravelTo(string sceneName, ENodeSceneAccess? access)
    {
        // Where the player returns if the change fails.
        string nameBefore = CurrentSceneName!;
        var accessBefore = ExpeditionScenes.InstanceReadonly is { scene: { } map } scenes ? scenes.progress[map]?.access : null;
        var progress = new LoadingProgress(.1f);
        bool isGoingHome = sceneName == DEFAULT_SCENE_NAME;
        using var covered = LoadingScreen.Show(progress, useDefaultLoader: isGoingHome, out var loadingScreen);
        if (!isGoingHome)
            loadingScreen.ShowHints();
        // The short texts name the steps on the loading screen and in the log of the loading time.
        using (progress.SetProgress(.15f, "UI", child: null))
            await ScreenController.Instance.CloseAllScreens();
        CheckAlive();
        try
        {
            using (progress.SetProgress(.45f, "U", child: null))
                await UnloadCurrentScene();
            using (progress.SetProgress(.95f, "L", out var loading))
                await EnterScene(sceneName, access, loading);
        }
        catch when (!IsDestroyed)
        {
            await ReturnTo(nameBefore, accessBefore);
            throw;
        }
        finally
        {
            using (progress.SetProgress(1, "W", child: null))
                await loadingScreen.WaitProgress();
        }
    }

    /// <summary>Loads the previous scene again, because the player can't do anything without one. If that fails, too, restarts the game.</summary>
    async Task ReturnTo(string sceneName, ENodeSceneAccess? access)
    {
        try
        {
            await UnloadCurrentScene();
            await EnterScene(sceneName, access, progress: null);
        }
        catch (Exception failure) when (!IsDestroyed)
        {
            Log.Exception(failure, this);
            Initialization.RestartGame().Forget();
        }
    }

    /// <summary>Stores in the profile where the player is, and loads the scene there.</summary>
    async Task EnterScene(string sceneName, ENodeSceneAccess? access, LoadingProgress? progress)
    {
        await new ExpeditionScenes.Warp { access = access };
        await LoadSceneInternal(progress, sceneName);
    }
}
