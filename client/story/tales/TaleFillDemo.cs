namespace Corvane.Gui.Story;

/// <summary>Shows in a tutorial how letters bring rewards: all letters light up one after another, and each reward that they reach opens its tooltip.</summary>
/// <param name="showLetters">Lights up a number of letters in the inscription.</param>
sealed class TaleFillDemo(Inscription inscription, Action<float> showLetters) : UIComponent
{
    /// <summary>The pause before each repetition, in seconds.</summary>
    const float Pause = 2;

    /// <summary>The scale of the tooltips, which stay open side by side. Only that of the last reward has its full size.</summary>
    const float SmallTooltip = .8f;

    Tween? _filling;

    /// <summary>Repeats the demonstration until the step ends. The number of lit letters then stays as it is.</summary>
    /// <inheritdoc cref="TaleProgressView.PlayFillAnim"/>
    public async Task Play(TaleData tale, IAwaitable step, float duration, int loopCount)
    {
        Repeat(tale, step, duration, loopCount).Forget();
        // Don't await the step itself: that throws an exception if the player skips the tutorial.
        await Wait.Until(() => step.IsCompleted);
        Stop();
        Object.DestroyChildren();
    }

    public void Stop() => _filling?.Kill();

    async Task Repeat(TaleData tale, IAwaitable step, float duration, int loopCount)
    {
        TaleRewardTooltip[] tooltips = [.. tale.rewards.SkipLast(1).Select(_ => AddTooltip(SmallTooltip)), AddTooltip(scale: 1)];
        for (int loop = 0; !step.IsCompleted && loop != loopCount; loop++)
        {
            int next = 0;
            _filling = this.Animate(0, tale.TotalRewardAmount, duration, letters =>
            {
                showLetters(letters);
                // The last repetition has left the tooltips open.
                if (next == 0)
                    Array.ForEach(tooltips, tooltip => tooltip.Close());
                if (next == tale.rewards.Length || letters < tale.rewards[next].amount)
                    return;
                tooltips[next].Show(inscription.RewardViews[next].Rect, tale, next, closes: false);
                next++;
            }, Ease.Linear).InRealTime().After(loop > 0 ? Pause : 0);
            if (!await _filling.Ended)
                return;
        }
    }

    TaleRewardTooltip AddTooltip(float scale)
    {
        var tooltip = new TaleRewardTooltip();
        this.Add(new Panel { Children = [tooltip], Object = { Scale = new(scale) } }.At(0, 0, Rect.Size.X / scale, Rect.Size.Y / scale));
        return tooltip;
    }
}
