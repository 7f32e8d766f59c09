using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Completes the current chapter when the player has enough story points. In the open journal, first waits until new points have arrived.</summary>
/// <param name="pointsIcon">The icon in the journal to which story points fly.</param>
sealed class ChapterCompletion(UIComponent pointsIcon)
{
    /// <summary>Whether story points are flying to the journal. The chapter can't be completed until they have arrived.</summary>
    bool _isAnimationLocked;

    Tween? _punchTween;

    /// <summary>The index of the last chapter that was completed here, or -1. The journal can check again before the profile has the next chapter.</summary>
    int _lastChapterSent = -1;

    static Stories Story => Stories.InstanceReadonly;

    /// <summary>Called when story points begin to fly to the journal. <see cref="ShowArrival"/> follows.</summary>
    public void WaitForPoints() => _isAnimationLocked = true;

    /// <summary>Called when story points have arrived. Completes the chapter after a short animation, unless other points are still flying.</summary>
    public void ShowArrival()
    {
        SoundConfig.C.storiesEarnPoints.PlayOnceInUI();
        _punchTween = DropSystem.GetPunchTween(pointsIcon).OnEnd(_ => UnlockIfNoAnimation());
    }

    /// <summary>Called when the journal closes. The player no longer sees the points, so those that are still flying count immediately.</summary>
    public void StopWaiting()
    {
        _punchTween?.Complete();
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

    void UnlockIfNoAnimation()
    {
        if (FakeInventory.GetFlyAmount(StackType.Currency, (int)CurrencyType.StoryPoints) != 0)
            return;
        _isAnimationLocked = false;
        TryTakeAward(forceCheck: false).Forget();
    }
}
