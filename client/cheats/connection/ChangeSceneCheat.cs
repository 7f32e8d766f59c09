/*
 * Draws a button that loads the default game scene through WorldController.
 */
using Corvane.Gui;
using Corvane.World;

namespace Cheats.Widgets;

public sealed class ChangeSceneCheat() : BaseCheatWidget("Game Scene Unload Cheats")
{
    /// <summary>
    /// Completed from the start, so the button works at once; a failed load also enables it again.
    /// </summary>
    Task _loading = Task.CompletedTask;

    protected override void OnDraw(DebugGui gui)
    {
        using var disabled = gui.Disabled(!_loading.IsCompleted);
        if (gui.Button($"Load {WorldController.DEFAULT_SCENE_NAME}"))
            _loading = WorldController.Instance!.LoadScene(new LoadingProgress(.1f), WorldController.DEFAULT_SCENE_NAME);
    }
}
