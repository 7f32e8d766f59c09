using Corvane.Games;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>Offers more moves when a round of an event is lost: once per event for free, then for diamonds or a rewarded video.</summary>
/// <remarks>A player who declines is first told what would be lost.</remarks>
public sealed class BlastEventMovesScreen : MovesBaseScreen, IScreenSetup<BlastEventMovesScreen.Data>
{
    static readonly Lkey StreakAtStake = "If you leave now, your run of wins ends:", ScoreAtStake = "If you leave now, these points are lost:";

    readonly Label _confirmText = Lettering.Sentence("", 30);
    readonly Badge _streakValue = new("", Tone.Honey, 36);
    readonly Label _scoreValue = Lettering.Plain("", 46);
    readonly Bubble _confirmTip;
    Data _data = null!;

    public BlastEventMovesScreen()
    {
        ShowAdvButton.Clicked = () => OnClickShowAdv().Forget();
        _confirmText.MaxWidth = 420;
        _confirmTip = new(
            _confirmText,
            new Panel { With = [new Row { Gap = 14, Align = new(.5f), FitsWidth = true, FitsHeight = true }], Children = [_streakValue, _scoreValue] })
        {
            TailFrom = new(.9f, 1),
            TailLength = 40,
            Rect = { Anchor = Anchor.TopRight, Position = new(-20, -76) },
        };
        Popup.Content.Add(ShowAdvButton.At(Left, 510, 290, 110), _confirmTip);
    }

    /// <param name="promo">The event whose current round has no moves left.</param>
    public sealed record Data(BlastEventPromoBehaviour promo)
    {
        public BlastEventData eventData => promo.Data;

        public readonly BlastEventPromoProgress progress = promo.Progress!;
    }

    public BlockButton ShowAdvButton { get; } = new BlockButton(Tone.Milk, radius: 26) { Icon = "video", FontSize = 38 }.Localized(GlobalKeys.Watch);

    public UIComponent CloseButton => Popup.Object.GetBelow<RoundButton>()!;

    /// <summary>Whether the player has been told what would be lost with the round.</summary>
    public bool IsWarned => _confirmTip.Object.Active;

    public Task Setup(Data data)
    {
        _data = data;
        var (progress, level) = (data.progress, data.progress.blastLevel!);
        float streak = data.eventData.GetStreakRewardCoefficient(progress.StreakCount);
        _confirmTip.Object.Active = false;
        _confirmText.Localized(streak > 1 ? StreakAtStake : ScoreAtStake);
        _streakValue.Object.Active = streak > 1;
        _streakValue.Localized(GlobalKeys.XValueMerged[streak]);
        _scoreValue.Object.Active = streak <= 1;
        _scoreValue.Text = $"{level.levelScore}";

        bool hasVideo = Math.Max(0, progress.GetRedeemIndex()) + progress.GetAdsRedeemIndex() < data.eventData.redeemAdvCountInLevel
            && progress.IsDefeatAdvertisementAvailable() && data.eventData.redeemAdvData!.CanShow();
        ShowAdvButton.Object.Active = hasVideo;
        BuyButton.At(hasVideo ? Left + 314 : Left + 130, 510, hasVideo ? 326 : 380, 110);
        Popup.Closing = progress.IsFreeRedeem ? null : OnClickClose;
        BuyButton.Tone = progress.IsFreeRedeem ? Tone.Leaf : Tone.Plum;
        BuyButton.Localized(progress.IsFreeRedeem ? GlobalKeys.Continue : GlobalKeys.Buy);
        if (progress.IsFreeRedeem)
            BlastEventTutorial.ShowFreeRedeemTutorial(this, data.eventData.tutorialCharacter!).Forget();
        return SetLevel(level);
    }

    public override void Close()
    {
        var (progress, level) = (_data.progress, _data.progress.blastLevel!);
        AnalyticsEvent.BlastMiniGameWindowExtraLife(progress.CurrentLevelIndex, progress.CurrentStage, level.data.itemId, level.buyMoves,
            !IsWarned ? "NoMotivation" : _streakValue.Object.Active ? "StreakMotivation" : "ScoreMotivation",
            level.moves > 0 ? "continue" : "skip", IsWarned ? 1 : 0, progress.AnalyticsGuidJson).ClientTrack();
        base.Close();
    }

    protected override async Task OnClickBuy()
    {
        using var busy = Lock();
        var level = _data.progress.blastLevel!;
        var request = new Promotions.SkipFailRequest { data = _data.eventData, count = Math.Max(0, _data.progress.GetRedeemIndex()) };
        if (await _data.promo.Send(request, level.GetMovesCost(), LocationType.BlastMiniGame))
            CloseWithResult(level.MovesBuyStack);
    }

    /// <summary>Shows at the first click what would be lost with the round. The second click closes the screen.</summary>
    void OnClickClose()
    {
        if (IsWarned)
        {
            Close();
            return;
        }
        _confirmTip.Object.Active = true;
        _confirmTip.Pop();
    }

    async Task OnClickShowAdv()
    {
        using var busy = Lock();
        if (_data.eventData.redeemAdvData is { } video && await IronSourceHandler.Instance.Watch(video, new((int)_data.eventData.itemId)) != null)
            CloseWithResult(video.GetRewardData()!.Rewards.First());
    }
}
