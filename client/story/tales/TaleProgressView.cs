using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Shows the progress of the running tale as an inscription, to which new letters fly.</summary>
public sealed class TaleProgressView : UIComponent, IDropTarget
{
    /// <summary>The time in which new letters light up, and the pause between the repetitions of <see cref="PlayFillAnim"/>, in seconds.</summary>
    const float FillTime = .6f, Pause = 2;

    /// <summary>The height of the area below the inscription in which tooltips can appear, in UI units.</summary>
    const float TooltipRoom = 900;

    /// <summary>The scale of the tooltips that <see cref="PlayFillAnim"/> shows side by side.</summary>
    const float SmallTooltip = .8f;

    readonly Inscription _words;
    readonly Panel _smallTooltips = new() { Object = { Scale = new(SmallTooltip) } };
    readonly Label _dropCount = Lettering.Outlined("", 44, Tone.Honey.Ink);
    readonly CanvasGroup _dropGroup = new() { Alpha = 0, TakesPointers = false };
    TaleData? _tale;
    Tween? _fillTween;

    /// <summary>The number of letters that are lit. Not an integer while others light up.</summary>
    float _shown;

    public TaleProgressView(float width)
    {
        _words = new(width) { RewardClicked = OnClickReward };
        _dropCount.Object.Add(_dropGroup);
        Rect.Size = new(width, 118);
        Children =
        [
            _words, _dropCount.Around(128, -30), _smallTooltips.At(0, 0, width / SmallTooltip, TooltipRoom / SmallTooltip),
            new Panel { Children = [rewardTooltip] }.At(0, 0, width, TooltipRoom),
        ];
    }

    public TaleRewardTooltip rewardTooltip { get; } = new();

    public UIRect lastRewardButton => _words.RewardViews[^1].Rect;

    /// <summary>Returns how many letters of the tale's inscription the player has, without those that are still flying.</summary>
    static int Current(GameSceneTales tales) =>
        Math.Max(0, tales.CurrentRewardAmount + FakeInventory.GetAdjustment(ItemStack.SpecialItem(tales.ActiveTale!.rewardItem!, 1)));

    public void Setup(TaleData tale)
    {
        _tale = tale;
        rewardTooltip.Close();
        _words.SetTale(tale);
    }

    /// <param name="useEasing">Whether new letters light up one after another. Otherwise, they light up at once.</param>
    public async Task UpdateView(bool useEasing)
    {
        if (GameSceneTales.Get() is not { ActiveTale: { } tale } tales || !tale.Equals(_tale))
            return;
        _fillTween?.Kill();
        float current = Current(tales);
        if (!useEasing || current == _shown)
        {
            Show(current);
            return;
        }
        _fillTween = this.Animate(_shown, current, FillTime, Show, Ease.Linear).InRealTime();
        await _fillTween.Ended;
    }

    /// <summary>Called before letters fly here. The tale already has them, but until they arrive, they are no longer counted.</summary>
    public void PrepareFly(ItemStack stack) => UpdateView(useEasing: false).Forget();

    public void EndFly(ItemStack stack) => EndFlyAsync(stack).Forget();

    public Vector2 GetFlyDestination() => _words.Letter.ScreenAt(.2f, .5f);

    /// <summary>Called when letters have arrived. Shows their number, and lights them up in the inscription.</summary>
    public Task EndFlyAsync(ItemStack stack)
    {
        _dropCount.Localized(GlobalKeys.PlusValue[stack.amount]);
        _dropCount.Animate(0, 1, 1.2f, time =>
        {
            _dropGroup.Alpha = MathF.Min(1, 4 * (1 - time));
            _dropCount.Rect.Shift = new(0, 24 * time);
        }, Ease.Linear).InRealTime();
        DropSystem.GetPunchTween(_words.Letter.Object);
        return UpdateView(useEasing: true);
    }

    /// <summary>Shows how letters bring rewards, during a step of a tutorial. Afterwards, the player's own letters are shown again.</summary>
    /// <param name="loopCount">The number of repetitions. With a negative number, they continue until the step ends.</param>
    public async Task PlayFillAnim(IAwaitable step, float duration, int loopCount)
    {
        if (_tale is not { } tale)
            return;
        // All tooltips stay open side by side, so each reward needs its own. The last reward uses the usual one, at its full size.
        TaleRewardTooltip[] tooltips = [.. tale.rewards.SkipLast(1).Select(_ => new TaleRewardTooltip()), rewardTooltip];
        _smallTooltips.Add(tooltips[..^1]);
        Repeat(tale, tooltips, step, duration, loopCount).Forget();
        // Don't await the step itself: that throws an exception if the player skips the tutorial.
        await Wait.Until(() => step.IsCompleted);
        _fillTween?.Kill();
        rewardTooltip.Close();
        _smallTooltips.Object.DestroyChildren();
        await UpdateView(useEasing: false);
    }

    protected override void OnDisable() => _fillTween?.Kill();

    /// <summary>Lights up all letters again and again. Each reward's tooltip opens when there are enough letters for it.</summary>
    async Task Repeat(TaleData tale, TaleRewardTooltip[] tooltips, IAwaitable step, float duration, int loopCount)
    {
        for (int loop = 0; !step.IsCompleted && loop != loopCount; loop++)
        {
            int next = 0;
            _fillTween?.Kill();
            _fillTween = this.Animate(0, tale.TotalRewardAmount, duration, value =>
            {
                Show(value);
                // The last repetition has left the tooltips open.
                if (next == 0)
                    Array.ForEach(tooltips, tooltip => tooltip.Close());
                if (next == tale.rewards.Length || value < tale.rewards[next].amount)
                    return;
                tooltips[next].Show(_words.RewardViews[next].Rect, tale, next, closes: false);
                next++;
            }, Ease.Linear).InRealTime().After(loop > 0 ? Pause : 0);
            if (!await _fillTween.Ended)
                return;
        }
    }

    void Show(float amount)
    {
        _shown = amount;
        _words.Show(Math.Min(amount, _tale!.TotalRewardAmount));
    }

    void OnClickReward(int index) => rewardTooltip.ShowIfMissing(_words, index);
}
