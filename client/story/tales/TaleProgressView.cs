using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>How much of the running tale is told: its inscription. New letters fly here.</summary>
public sealed class TaleProgressView : UIComponent, IDropTarget
{
    /// <summary>Seconds in which new letters begin to shine, and between two passes of a lesson.</summary>
    const float FillTime = .6f, Pause = 2;

    /// <summary>Below the words lies all the room for what a reward is.</summary>
    const float TooltipRoom = 900;

    readonly Inscription _words;
    readonly Label _dropCount = Lettering.Outlined("", 44, Tone.Honey.Ink);
    readonly CanvasGroup _dropGroup = new() { Alpha = 0, TakesPointers = false };
    TaleData? _tale;
    Tween? _fillTween;
    float _shown;

    public TaleProgressView(float width)
    {
        _words = new(width) { PrizeClicked = OnClickReward };
        _dropCount.Object.Add(_dropGroup);
        Rect.Size = new(width, 118);
        Children = [_words, _dropCount.Around(128, -30), new Panel { Children = [rewardTooltip] }.At(0, 0, width, TooltipRoom)];
    }

    public TaleRewardTooltip rewardTooltip { get; } = new();

    /// <summary>The reward at the end of the words.</summary>
    public UIRect lastRewardButton => _words.Prizes[^1].Rect;

    /// <summary>What the player has. Letters that still fly aren't found yet.</summary>
    static int Current(GameSceneTales tales) =>
        Math.Max(0, tales.CurrentRewardAmount + FakeInventory.GetAdjustment(ItemStack.SpecialItem(tales.ActiveTale!.rewardItem!, 1)));

    public void Setup(TaleData tale)
    {
        _tale = tale;
        rewardTooltip.Close();
        _words.Carve(tale);
    }

    /// <param name="useEasing">The letters begin to shine one after the other.</param>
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

    public void PrepareFly(ItemStack stack) => UpdateView(useEasing: false).Forget();

    public void EndFly(ItemStack stack) => EndFlyAsync(stack).Forget();

    public Vector2 GetFlyDestination() => _words.Letter.ScreenAt(.2f, .5f);

    /// <summary>Letters have arrived: they are counted, and shine.</summary>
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

    /// <summary>Shows for as long as a step of a lesson lasts how letters bring rewards.</summary>
    /// <param name="step">The step.</param>
    /// <param name="duration">Seconds of each pass.</param>
    /// <param name="loopCount">Passes. Negative: until the step ends.</param>
    public async Task PlayFillAnim(IAwaitable step, float duration, int loopCount)
    {
        if (_tale is not { } tale)
            return;
        Fill().Forget();
        // Whoever leaves the lesson sees again what they have, too.
        await Wait.Until(() => step.IsCompleted);
        _fillTween?.Kill();
        rewardTooltip.Close();
        await UpdateView(useEasing: false);

        async Task Fill()
        {
            for (int loop = 0; !step.IsCompleted && loop != loopCount; loop++)
            {
                int next = 0;
                _fillTween?.Kill();
                _fillTween = this.Animate(0, tale.TotalRewardAmount, duration, value =>
                {
                    Show(value);
                    // The last pass may have left one.
                    if (next == 0)
                        rewardTooltip.Close();
                    if (next == tale.rewards.Length || value < tale.rewards[next].amount)
                        return;
                    rewardTooltip.Show(_words.Prizes[next].Rect, tale, next, closes: false);
                    next++;
                }, Ease.Linear).InRealTime().After(loop > 0 ? Pause : 0);
                if (!await _fillTween.Ended)
                    return;
            }
        }
    }

    protected override void OnDisable() => _fillTween?.Kill();

    void Show(float amount)
    {
        _shown = amount;
        _words.Show(Math.Min(amount, _tale!.TotalRewardAmount));
    }

    /// <summary>What the player has got already needs no words.</summary>
    void OnClickReward(int index)
    {
        if (Tales.InstanceReadonly.progress is { } progress && index >= progress.rewards)
            rewardTooltip.Show(_words.Prizes[index].Rect, progress.id, index);
    }
}
