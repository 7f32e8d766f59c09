using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Completes the current chapter when the player has enough story points and can see them in the journal.</summary>
sealed class ChapterCompletion
{
    /// <summary>Whether story points are flying to the journal. The chapter can't be completed until they have arrived.</summary>
    bool _isAnimationLocked;

    /// <summary>The index of the last chapter that was completed here, or -1. The journal can check again before the profile has the next chapter.</summary>
    int _lastChapterSent = -1;

    static Stories Story => Stories.InstanceReadonly;

    public void WaitForPoints() => _isAnimationLocked = true;

    /// <summary>Called when story points have arrived. If others are still flying, continues to wait.</summary>
    public void UnlockIfNoAnimation()
    {
        if (FakeInventory.GetFlyAmount(StackType.Currency, (int)CurrencyType.StoryPoints) != 0)
            return;
        _isAnimationLocked = false;
        TryTakeAward(forceCheck: false).Forget();
    }

    /// <summary>Called when the journal closes. The player no longer sees the points, so those that are still flying count immediately.</summary>
    public void StopWaiting()
    {
        _isAnimationLocked = false;
        TryTakeAward(forceCheck: true).Forget();
    }

    /// <summary>Completes the chapter if the player has enough story points. Plays its last scenario, then gives the player its chest.</summary>
    /// <param name="forceCheck">Whether points that are still flying count, too.</param>
    public async Task TryTakeAward(bool forceCheck)
    {
        // The points may have arrived after a logout.
        if (Profile.current == null)
            return;
        int chapter = Story.currentChapter;
        if (_isAnimationLocked || !Story.Active || _lastChapterSent >= chapter)
            return;
        int points = forceCheck ? Inventory.InstanceReadonly.storyPoints : FakeInventory.StoryPoints;
        if (points < Story.chapterData.storyPointsToComplete)
            return;
        _lastChapterSent = chapter;
        try
        {
            SoundConfig.C.storiesCompleteChapter.PlayOnceInUI();
            await Scenario.Start(Story.chapterData.finishScenario);
            if (Profile.current == null)
                return;
            using (ScreenController.LockScreen())
                await new Stories.CompleteChapterRequest { chapter = chapter };
        }
        catch
        {
            _lastChapterSent = -1;
            throw;
        }
        // One of these screens gives the player the chest.
        AutoScreenSystem.TryShowScreens().Forget();
    }
}
