using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Shows the inscription of the running tale, in which the letters shine that the player has found. New letters fly to it.</summary>
public sealed class TaleProgressView : UIComponent, IDropTarget
{
    /// <summary>How long new letters take to light up, in seconds.</summary>
    const float FillTime = .6f;

    /// <summary>The height of the area in which tooltips can appear, from the top of the inscription, in UI units.</summary>
    const float TooltipRoom = 900;

    readonly Inscription _words;
    readonly TaleFillDemo _demo;

    /// <summary>The number of letters that have just arrived, such as +2. It rises from the inscription's counter and fades out.</summary>
    readonly Label _dropCount = Lettering.Outlined("", 44, Tone.Honey.Ink);
    readonly CanvasGroup _dropGroup = new() { Alpha = 0, TakesPointers = false };
    TaleData? _tale;
    Tween? _fillTween;

    /// <summary>The number of letters that are lit. Not an integer while others light up.</summary>
    float _shown;

    public TaleProgressView(float width)
    {
        _words = new(width) { RewardClicked = OnClickReward };
        _demo = new(_words, Show);
        _dropCount.Object.Add(_dropGroup);
        Rect.Size = _words.Rect.Size;
        Children =
        [
            _words, _dropCount.Around(128, -30), _demo.At(0, 0, width, TooltipRoom),
            new Panel { Children = [rewardTooltip] }.At(0, 0, width, TooltipRoom),
        ];
    }

    public TaleRewardTooltip rewardTooltip { get; } = new();

    public UIRect lastRewardButton => _words.RewardViews[^1].Rect;

    /// <summary>Shows the inscription of a tale. <see cref="UpdateView"/> then lights up the letters.</summary>
    public void Setup(TaleData tale)
    {
        _tale = tale;
        rewardTooltip.Close();
        _words.SetTale(tale);
    }

    /// <summary>Lights up as many letters as the player has, without those that are still flying. Does nothing if the tale has ended.</summary>
    /// <param name="useEasing">Whether new letters light up one after another. Otherwise, they light up at once.</param>
    public async Task UpdateView(bool useEasing)
    {
        if (GameSceneTales.Get() is not { ActiveTale: { } tale } || !tale.Equals(_tale))
            return;
        StopFilling();
        float letters = Math.Max(0, FakeInventory.Item(ItemStack.SpecialItem(tale.rewardItem!, 1)));
        if (!useEasing || letters == _shown)
        {
            Show(letters);
            return;
        }
        _fillTween = this.Animate(_shown, letters, FillTime, Show, Ease.Linear).InRealTime();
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

    /// <summary>Shows during a step of a tutorial how letters bring rewards. Afterwards, the player's own letters are shown again.</summary>
    /// <param name="duration">The time in which all letters of the inscription light up, in seconds.</param>
    /// <param name="loopCount">The number of repetitions. With a negative number, they continue until the step ends.</param>
    public async Task PlayFillAnim(IAwaitable step, float duration, int loopCount)
    {
        if (_tale is not { } tale)
            return;
        rewardTooltip.Close();
        StopFilling();
        await _demo.Play(tale, step, duration, loopCount);
        await UpdateView(useEasing: false);
    }

    protected override void OnDisable() => StopFilling();

    void StopFilling()
    {
        _fillTween?.Kill();
        _demo.Stop();
    }

    void Show(float letters)
    {
        _shown = letters;
        _words.Show(Math.Min(letters, _tale!.TotalRewardAmount));
    }

    void OnClickReward(int index) => rewardTooltip.ShowIfMissing(_words, index);
}
