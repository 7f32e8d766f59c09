using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

// Updates the actions when the screen has opened, and after an action that the player can repeat. TaleNews shows the changes, and tutorials explain them.
public sealed partial class TaleScreen
{
    /// <summary>A task that completes when the screen has shown all changes. Clicks and tutorials wait for it.</summary>
    public Task OpenAnimationsDone { get; private set; } = Task.CompletedTask;

    /// <summary>Whether tutorials can start after an update. False if a click is waiting for its end, because the click may close the screen.</summary>
    internal bool CanExplain => IsOpen && !Locked;
    bool IsOpen => !IsGone && active;

    protected internal override async Task OnActivate(bool push)
    {
        await base.OnActivate(push);
        if (push)
            TryUpdateActions().Forget();
    }

    /// <summary>Updates the actions if that changes anything. In any case, starts the tutorials that are due.</summary>
    async Task TryUpdateActions()
    {
        // Called in any case, because late actions must no longer look expired.
        bool expires = TakeExpiry();
        // The screen was closed and opened again while it was showing changes. The earlier call is still doing that, and late actions expire next time.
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
        // The tutorial finishes when the player accepts a timed action, which sets all deadlines. If it was skipped or failed, another update must set them.
        if (result != TutorialSystem.Result.Finished && IsOpen && TalesTimepressTutorial.Completed)
            await TryUpdateActions();
    }
}
