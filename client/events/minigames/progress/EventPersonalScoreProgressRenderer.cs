using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Trade;
using Corvane.Tutorials;

namespace Corvane.Gui.Events;

/// <summary>Shows the progress to the next award. After a game, the new points and awards are animated stage by stage.</summary>
public sealed class EventPersonalScoreProgressRenderer : PromoBlockRenderer
{
    /// <summary>The delay before the animation, and the duration of the animation for a whole stage, in seconds.</summary>
    const float Pause = .5f, StageTime = 2;

    readonly EventChainAwardRenderer _chainRenderer = new();
    PromoView.Data? _promoData;

    /// <summary>The progress of the event in <see cref="_promoData"/>. Null if the event has no stages, or is over.</summary>
    IEventStageAwardsProgress? _progress;

    /// <summary>The game result that was shown last. It isn't animated again when the screen is updated.</summary>
    Promotions.CompleteMinigameResponse? _shownResult;

    readonly NestedLock _lock = new();
    Tween? _flight;

    public EventPersonalScoreProgressRenderer()
    {
        Rect.Size = _chainRenderer.Rect.Size;
        Children = [_chainRenderer];
    }

    /// <summary>Whether an animation is running. Other updates are ignored during that time.</summary>
    public bool Locked => _lock.Locked;

    public AwardTrail Trail => _chainRenderer.Trail;

    public LockInstance Lock() => _lock.Lock();

    /// <summary>Shows the event's progress. If the page was opened with a new game result, animates that first.</summary>
    public override async Task Setup(PromoView.Data data)
    {
        _promoData = data;
        _progress = data.promo?.Progress as IEventStageAwardsProgress;
        Trail.ProgressIcon.Show(data.promo?.Data.icon.GetSprite());
        // A running animation has already read the stages that it shows.
        if (Locked)
            return;
        _chainRenderer.Init(data);
        if (data is MinigamesMainScreen.Data { gameResult: { PossibleAwards: not null } result } page && result != _shownResult)
        {
            _shownResult = result;
            await ShowScoreAward(result, page);
        }
        else
            ShowScore(animate: data.autoshow).Forget();
    }

    /// <summary>Animates points that the player has gained while the screen is open.</summary>
    public async Task UpdateView(Promotions.CompleteMinigameResponse response)
    {
        if (_promoData is not { } data)
            return;
        _chainRenderer.Init(data);
        if (response.PossibleAwards != null)
            await ShowScoreAward(response, page: null);
        else
            await ShowScore(animate: true);
    }

    protected override void OnEnable() => OwnWhileEnabled(Promotions.Follow(() => ShowScore(animate: true).Forget()));

    /// <summary>Ends the animation. That also completes the task that waits for it, so that the lock is released.</summary>
    protected override void OnDisable() => _flight?.Kill();

    /// <summary>Shows the current score, without any awards.</summary>
    /// <param name="animate">Whether the progress moves to the score. Otherwise, it is there at once.</param>
    async Task ShowScore(bool animate)
    {
        if (_progress == null || Locked)
            return;
        using var busy = Lock();
        // The first stage, so that the path stays full after a completed one, until there are more points.
        var stage = StageInfo.StageScoreFromTotal(_progress.AwardData, _progress.StageProgressScore, _progress.StageProgressScore).First();
        if (animate && Trail.Progress != stage.Share)
            await Fly(stage, Trail.Progress);
        else
            Show(stage);
    }

    /// <summary>Animates the points of a game stage by stage, and shows the award of each completed stage.</summary>
    /// <param name="page">The page that was opened to show the game's result. The tutorial about the leaderboard can follow there. Otherwise null.</param>
    async Task ShowScoreAward(Promotions.CompleteMinigameResponse response, MinigamesMainScreen.Data? page)
    {
        if (_progress is not { AwardData: var awards } || Locked || response.Stages is not { Length: > 0 } won)
            return;
        using (Lock())
        using (Object.GetAbove<UIScreen>(inactive: true)?.Lock())
        {
            _chainRenderer.Rewind(won);
            int shown = 0;
            var stages = StageInfo.StageScoreFromTotal(awards, response.LastScore, response.CurrentScore);
            foreach (var stage in stages.Where(stage => stage.startCurrent < stage.total))
            {
                await Fly(stage, (float)stage.startCurrent / stage.total);
                if (IsDestroyed)
                    return;
                if (stage.IsCompletedNow && shown < won.Length)
                {
                    bool leadsToTown = await ShowCurrentAward(response, shown, awards.useChain);
                    if (leadsToTown || IsDestroyed)
                        return;
                    shown++;
                }
                _chainRenderer.SetCurrentAward(won.Length - shown);
            }
        }
        if (page != null)
            await MiniGameTutorial.StartLeaderboard(page);
    }

    /// <summary>Shows the award of a stage that was just completed.</summary>
    /// <param name="index">The index of the stage among those that the game has completed.</param>
    /// <param name="isChain">Whether the award is the next one of a chain, which this view shows itself. Otherwise, the event opens a screen.</param>
    /// <returns>True if the event's main screen was closed to show a new decoration in the town.</returns>
    async Task<bool> ShowCurrentAward(Promotions.CompleteMinigameResponse response, int index, bool isChain)
    {
        // A short pause between the full stage and its award.
        await .1f;
        var promo = _promoData?.promo as TLEEventPromoBehaviour;
        if (promo != null)
            await promo.StartStageAwardTutorial();
        if (isChain)
            return await ShowChainAward(response.Stages![index]);
        if (promo != null)
            await promo.ShowStageAward(response.ForStage(index));
        return false;
    }

    /// <summary>Shows an award on the path until the next click. Then a decoration is placed in the town, and other items fly to their counters.</summary>
    /// <returns>The same as <see cref="ShowCurrentAward"/>.</returns>
    async Task<bool> ShowChainAward(Promotions.StageAwards won)
    {
        await _chainRenderer.ShowAward(won);
        if (IsDestroyed)
            return false;
        bool hasDecoration = won.awards.Any(stack => stack.stackType == StackType.SurpriseDecorSlot);
        var package = won.raw.FirstOrDefault(stack => stack.stackType == StackType.DropTable);
        if (hasDecoration && package is { exists: true, dropTable: SurpriseDecorChest chest })
            return await GameSceneBureau.OpenSurpriseDecorChest(chest, won.awards);
        DropSystem.DropFrom(Rect, won.awards);
        return false;
    }

    /// <summary>Animates the progress within a stage.</summary>
    /// <param name="from">The share of the stage that is complete at the start, from 0 to 1.</param>
    async Task Fly(StageInfo stage, float from)
    {
        Trail.Progress = from;
        Trail.TargetProgress = stage.Share;
        ShowPoints(from, stage.total);
        await Pause;
        if (IsDestroyed)
            return;
        _flight = this.Animate(from, stage.Share, StageTime * stage.Share, share =>
        {
            Trail.Progress = share;
            ShowPoints(share, stage.total);
        }, Ease.InOutQuad);
        await _flight.Ended;
        if (!IsDestroyed)
            Show(stage);
    }

    void Show(StageInfo stage)
    {
        Trail.TargetProgress = null;
        Trail.Progress = stage.Share;
        ShowPoints(stage.Share, stage.total);
    }

    void ShowPoints(float share, int total) => Trail.Score = $"{MathF.Round(share * total)}/{total}";
}
