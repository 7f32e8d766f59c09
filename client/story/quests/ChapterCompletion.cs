using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Completes the current chapter of the story when the player has enough story points.</summary>
/// <remarks>The journal checks this when it opens, when the last of the points that fly to it has arrived, and when it closes.</remarks>
/// <param name="pointsIcon">The icon in the journal to which story points fly.</param>
sealed class ChapterCompletion(UIComponent pointsIcon)
{
    /// <summary>Whether story points are flying to the journal.</summary>
    bool _isAnimationLocked;

    Tween? _punchTween;

    /// <summary>The index of the last chapter whose completion has begun, or -1. It is still the current chapter until the server has answered.</summary>
    int _lastChapterSent = -1;

    static Stories Story => Stories.InstanceReadonly;

    /// <summary>Called when story points begin to fly to the journal. <see cref="ShowArrival"/> follows.</summary>
    public void WaitForPoints() => _isAnimationLocked = true;

    /// <summary>Called when story points have arrived. Others may still be flying.</summary>
    public void ShowArrival()
    {
        SoundConfig.C.storiesEarnPoints.PlayOnceInUI();
        _punchTween = DropSystem.GetPunchTween(pointsIcon).OnEnd(_ => UnlockIfNoAnimation());
    }

    /// <summary>Called when the journal closes. The player no longer sees the points, so those that are still flying count immediately.</summary>
    public void StopWaiting()
    {
        // The end of the animation can already complete the chapter. The second check then does nothing.
        _punchTween?.Complete();
        TryTakeAward(forceCheck: true).Forget();
    }

    /// <summary>Completes the chapter if the player has enough story points.</summary>
    /// <param name="forceCheck">Whether points that are still flying count, too. If false, nothing happens until they have arrived.</param>
    public async Task TryTakeAward(bool forceCheck)
    {
        if (_isAnimationLocked && !forceCheck)
            return;
        _isAnimationLocked = false;
        // The points may have arrived after a logout.
        if (Profile.current == null || !Story.Active || !Story.CanCompleteCurrent || _lastChapterSent >= Story.currentChapter)
            return;
        _lastChapterSent = Story.currentChapter;
        try
        {
            await CompleteChapter(Story.currentChapter);
        }
        catch
        {
            // The next check tries again.
            _lastChapterSent = -1;
            throw;
        }
    }

    void UnlockIfNoAnimation()
    {
        if (FakeInventory.GetFlyAmount(StackType.Currency, (int)CurrencyType.StoryPoints) == 0)
            TryTakeAward(forceCheck: true).Forget();
    }

    /// <summary>Plays the last scenario of the current chapter, then gives the player its chest.</summary>
    static async Task CompleteChapter(int chapter)
    {
        SoundConfig.C.storiesCompleteChapter.PlayOnceInUI();
        await Scenario.Start(Story.chapterData.finishScenario);
        if (Profile.current == null)
            return;
        using (ScreenController.LockScreen())
            await new Stories.CompleteChapterRequest { chapter = chapter };
        // One of these screens gives the player the chest.
        AutoScreenSystem.TryShowScreens().Forget();
    }
}
