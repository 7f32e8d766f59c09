using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

// Opens the screen and then brings its actions up to date, which also happens after an action that the player can repeat. TaleNews shows what has changed.
public sealed partial class TaleScreen
{
    /// <summary>A task that completes when the screen has shown all changes. Clicks and tutorials wait for it.</summary>
    public Task OpenAnimationsDone { get; private set; } = Task.CompletedTask;

    /// <summary>Whether tutorials can start after an update. False if a click is waiting for its end, because the click may close the screen.</summary>
    internal bool CanExplain => IsOpen && !Locked;
    bool IsOpen => !IsGone && active;

    /// <summary>Opens the screen after a click on a button or an object in the world. Ignores the click while an action is being completed.</summary>
    public static Task OpenByClick() => ScreenController.Instance.GetScreenNow<TaleScreen>() is { Locked: true } ? Task.CompletedTask : Show();

    /// <summary>Opens the screen. If a tale is running, and the player doesn't know tales yet, starts the tutorial about them instead.</summary>
    /// <returns>The screen, or null if the tutorial opens it later.</returns>
    public static async Task<TaleScreen?> Show()
    {
        bool canExplainTales = !TalesOpenTutorial.Completed && !TutorialSystem.active && RunningTale is not null;
        if (!canExplainTales)
            return await ScreenController.Screen<TaleScreen>().Show();
        TalesOpenTutorial.Start().Forget();
        return null;
    }

    /// <summary>Opens the screen again after the player has accepted a timed action, and explains that action the first time.</summary>
    public static async Task ShowAfterTimepress(TimepressTaleActionData action)
    {
        var screen = await ScreenController.Screen<TaleScreen>().Show();
        if (screen.GetActionView(action) is { } card && Module.GetProgress(action) is { Started: true })
            TalesTimepressAwardTutorial.Start(card).Forget();
    }

    protected internal override async Task OnActivate(bool push)
    {
        await base.OnActivate(push);
        if (push)
            TryUpdateActions().Forget();
    }

    /// <summary>Updates the actions if that changes anything. In any case, starts the tutorials that are due.</summary>
    async Task TryUpdateActions()
    {
        bool expires = TakeExpiry();
        // The screen was closed and opened again while it was showing changes. The earlier call has updated the actions, and continues with that.
        if (!OpenAnimationsDone.IsCompleted)
            return;
        if (Module.CanUpdateActions)
        {
            await UpdateActions(expires);
            return;
        }
        // The player may have missed letters when the screen last closed, because timed actions expire then, too.
        TalesFailPhotoTutorial.Start(this).Forget();
        TryStartTimepressTutorial().Forget();
    }

    /// <summary>Brings letters for completed actions, and deadlines for new timed ones. Lets late ones expire if <paramref name="expires"/> is true.</summary>
    async Task UpdateActions(bool expires)
    {
        var done = new TaskCompletionSource();
        OpenAnimationsDone = done.Task;
        using var end = new Finally(done.SetResult);
        Tales.UpdateActions.TaleResponse changes;
        using (ScreenController.LockScreen())
            changes = await new Tales.UpdateActions { expireActions = expires };
        await new TaleNews(this, _cards).Show(changes);
        if (IsGone)
            return;
        // New letters can bring a chest, which opens automatically.
        await AutoScreenSystem.TryShowScreens();
        if (IsGone)
            return;
        GameSceneTales.Get()?.UpdateActionTimers();
        // Don't await the tutorial: it needs clicks, and clicks wait for the end of this method.
        if (CanExplain)
            TryStartTimepressTutorial().Forget();
    }

    /// <summary>Introduces timed actions if the tale has one and the player doesn't know them yet.</summary>
    async Task TryStartTimepressTutorial()
    {
        if (TalesTimepressTutorial.Completed || !Module.HasActiveTimepressActions)
            return;
        var result = await TalesTimepressTutorial.Start();
        // The tutorial finishes when the player accepts a timed action, which sets all deadlines. Otherwise, an update must set them.
        if (result != TutorialSystem.Result.Finished && IsOpen && TalesTimepressTutorial.Completed)
            await TryUpdateActions();
    }
}
