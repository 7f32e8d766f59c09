using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

// What happens when the screen has opened, and again after an action that the player can repeat:
// 1. The actions are updated. The player sees how completed ones bring their letters, and how expired ones disappear. Clicks and other screens wait for this.
// 2. The tutorial about timed actions starts if it is due. These actions get their deadlines only after it, so if it was skipped, everything is repeated.
public sealed partial class TaleScreen
{
    /// <summary>A task that completes when the screen has shown all changes of the actions. Clicks and tutorials wait for it.</summary>
    public Task OpenAnimationsDone { get; private set; } = Task.CompletedTask;

    /// <summary>Whether tutorials can start. If the player has already clicked something, they start when the screen opens the next time.</summary>
    bool CanExplain => !IsGone && active && !Locked;

    protected internal override async Task OnActivate(bool push)
    {
        await base.OnActivate(push);
        if (push)
            TryUpdateActions().Forget();
    }

    /// <summary>Shows the cards of all current actions, and the letters that the player has.</summary>
    /// <param name="setup">Whether the screen is opening. Otherwise, new letters light up one after another.</param>
    async Task UpdateView(bool setup)
    {
        ShowReadyToExpireState = setup && ExpiresOnOpen;
        _cards.Show(GameSceneTales.Get()?.ActiveTale?.Actions ?? []);
        await progressView.UpdateView(useEasing: !setup);
    }

    /// <summary>Updates the actions if something has changed, and starts the tutorials that are due.</summary>
    async Task TryUpdateActions()
    {
        bool expires = ExpiresOnOpen;
        ResetExpiry();
        // The screen has closed and opened again before it had shown all changes.
        if (!OpenAnimationsDone.IsCompleted)
            return;
        if (Module.CanUpdateActions)
            await UpdateWhileClicksWait(expires);
        else
        {
            TalesFailPhotoTutorial.Start(this).Forget();
            TryStartTimepressTutorial().Forget();
        }
    }

    async Task UpdateWhileClicksWait(bool expires)
    {
        var done = new TaskCompletionSource();
        OpenAnimationsDone = done.Task;
        bool canExplain;
        using (new Finally(done.SetResult))
        {
            await UpdateActions(expires);
            if (!IsGone)
                await AutoScreenSystem.TryShowScreens();
            if (!IsGone)
                GameSceneTales.Get()?.UpdateActionTimers();
            // At the end of this block, a waiting click continues, and it can close the screen.
            canExplain = CanExplain;
        }
        if (canExplain)
            TryStartTimepressTutorial().Forget();
    }

    /// <summary>Updates the actions and shows what has changed. Timed actions whose time is over only expire if <paramref name="expires"/> is true.</summary>
    async Task UpdateActions(bool expires)
    {
        Tales.UpdateActions.TaleResponse changes;
        using (ScreenController.LockScreen())
            changes = await new Tales.UpdateActions { expireActions = expires };
        using var quiet = AutoScreenSystem.Lock();
        TalesTipTutorial.Start().Forget();
        await new TaleNews(this, _cards).Show(changes);
        await UpdateView(setup: false);
        if (CanExplain)
            TalesFailPhotoTutorial.Start(this).Forget();
    }

    async Task TryStartTimepressTutorial()
    {
        if (TalesTimepressTutorial.Completed || !Module.HasActiveTimepressActions)
            return;
        var result = await TalesTimepressTutorial.Start();
        // The tutorial ends with a click on the action's start button, which closes this screen. Skipping the tutorial leaves the screen open.
        bool hasStayedOpen = result != TutorialSystem.Result.Finished && !IsGone && active;
        if (hasStayedOpen && TalesTimepressTutorial.Completed)
            TryUpdateActions().Forget();
    }
}
