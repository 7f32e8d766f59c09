using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Completes the current chapter of the story when the player has enough story points.</summary>
/// <remarks>This can happen when the journal opens, when the last of the points that fly to it has arrived, and when the player closes it.</remarks>
/// <param name="pointsIcon">The icon in the journal to which story points fly.</param>
sealed class ChapterCompletion(UIComponent pointsIcon)
{
    /// <summary>Whether story points are flying to the journal. While it is open, the chapter isn't completed before they have arrived.</summary>
    bool _isAnimationLocked;

    Tween? _punchTween;

    /// <summary>The chapter that is being completed, or null. It remains the current one until the server has answered.</summary>
    int? _lastChapterSent;

    static Stories Story => Stories.InstanceReadonly;

    bool IsChapterDue => Story.Active && Story.CanCompleteCurrent && _lastChapterSent != Story.currentChapter;

    /// <summary>Called when story points begin to fly to the journal. <see cref="ShowArrival"/> follows.</summary>
    public void WaitForPoints() => _isAnimationLocked = true;

    /// <summary>Called when story points have arrived. Others may still be flying.</summary>
    public void ShowArrival()
    {
        SoundConfig.C.storiesEarnPoints.PlayOnceInUI();
        _punchTween = DropSystem.GetPunchTween(pointsIcon).OnEnd(_ => UnlockIfNoAnimation());
    }

    /// <summary>Called when the player closes the journal. Points that are still flying count immediately.</summary>
    public void StopWaiting()
    {
        // The end of the animation can already complete the chapter. The second check then does nothing.
        _punchTween?.Complete();
        TryTakeAward(forceCheck: true).Forget();
    }

    /// <summary>Completes the chapter if the player has enough story points. While some are flying to the journal, does nothing.</summary>
    /// <param name="forceCheck">Whether to stop waiting for flying points, and complete the chapter anyway.</param>
    public async Task TryTakeAward(bool forceCheck)
    {
        if (forceCheck)
            _isAnimationLocked = false;
        // The player may have logged out while the points were flying.
        if (!_isAnimationLocked && Profile.current != null && IsChapterDue)
            await CompleteChapter(Story.currentChapter);
    }

    /// <summary>Completes the chapter when the last story points have arrived.</summary>
    void UnlockIfNoAnimation()
    {
        if (FakeInventory.GetFlyAmount(StackType.Currency, (int)CurrencyType.StoryPoints) == 0)
            TryTakeAward(forceCheck: true).Forget();
    }

    /// <summary>Plays the last scenario of a chapter, then gives the player its chest. If this fails, the next check tries again.</summary>
    async Task CompleteChapter(int chapter)
    {
        _lastChapterSent = chapter;
        using var end = new Finally(() => _lastChapterSent = null);
        SoundConfig.C.storiesCompleteChapter.PlayOnceInUI();
        await Scenario.Start(Story.chapterData.finishScenario);
        if (Profile.current == null)
            return;
        using (ScreenController.LockScreen())
            await new Stories.CompleteChapterRequest { chapter = chapter };
        // One of these screens opens the chest.
        AutoScreenSystem.TryShowScreens().Forget();
    }
}
