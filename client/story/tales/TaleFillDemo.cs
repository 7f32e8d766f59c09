namespace Corvane.Gui.Story;

/// <summary>Shows in a tutorial how letters bring rewards: all letters light up one after another, and each reward that they reach opens its tooltip.</summary>
/// <param name="showLetters">Lights up a number of letters in the inscription.</param>
sealed class TaleFillDemo(Inscription inscription, Action<float> showLetters) : UIComponent
{
    Tween? _filling;

    /// <summary>The number of rewards that the letters have reached in this repetition. Each of them has opened its tooltip.</summary>
    int _reached;

    /// <summary>Repeats the demonstration, and removes the tooltips when the step ends. The number of lit letters then stays as it is.</summary>
    /// <inheritdoc cref="TaleProgressView.PlayFillAnim"/>
    public async Task Play(TaleData tale, IAwaitable step, float duration, int loopCount)
    {
        Repeat(tale, step, duration, loopCount).Forget();
        // Don't await the step itself: that throws an exception if the player skips the tutorial.
        await Wait.Until(() => step.IsCompleted);
        Stop();
        Object.DestroyChildren();
    }

    /// <summary>Ends the repetitions early. Open tooltips stay until the step ends.</summary>
    public void Stop() => _filling?.Kill();

    async Task Repeat(TaleData tale, IAwaitable step, float duration, int loopCount)
    {
        TaleRewardTooltip[] tooltips = [.. tale.rewards.Select((_, index) => AddTooltip(isLast: index == tale.rewards.Length - 1))];
        // With a negative loopCount, only the end of the step ends the loop.
        for (int loop = 0; !step.IsCompleted && loop != loopCount; loop++)
        {
            _reached = 0;
            _filling = this.Animate(0, tale.TotalRewardAmount, duration, letters => Show(letters, tale, tooltips), Ease.Linear)
                // Each repetition begins after a pause. Until then, the tooltips of the last one stay open.
                .InRealTime().After(loop > 0 ? 2 : 0)
                .OnStart(() => Array.ForEach(tooltips, tooltip => tooltip.Close()));
            bool isFilled = await _filling.Ended;
            if (!isFilled)
                return;
        }
    }

    void Show(float letters, TaleData tale, TaleRewardTooltip[] tooltips)
    {
        showLetters(letters);
        if (_reached == tooltips.Length || letters < tale.rewards[_reached].amount)
            return;
        tooltips[_reached].Show(inscription.RewardViews[_reached].Rect, tale, _reached, closes: false);
        _reached++;
    }

    /// <summary>Adds a closed tooltip. All stay open side by side, so only the last one has its full size.</summary>
    TaleRewardTooltip AddTooltip(bool isLast)
    {
        float scale = isLast ? 1 : .8f;
        var tooltip = new TaleRewardTooltip();
        // A tooltip stays inside its parent. So this panel covers the whole view, whatever its scale is.
        this.Add(new Panel { Children = [tooltip], Object = { Scale = new(scale) } }.At(0, 0, Rect.Size.X / scale, Rect.Size.Y / scale));
        return tooltip;
    }
}
