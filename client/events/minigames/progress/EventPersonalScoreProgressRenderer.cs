using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Modules;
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
    IEventStageAwardsProgress? _promo;

    /// <summary>The game result that was shown last. It isn't animated again when the screen is updated.</summary>
    Promotions.CompleteMinigameResponse? _shownResult;

    readonly NestedLock _lock = new();

    /// <summary>Moves the picture that marks the progress along the path.</summary>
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

    public override async Task Setup(PromoView.Data data)
    {
        _promoData = data;
        _promo = data.promo?.Progress as IEventStageAwardsProgress;
        Trail.ProgressIcon.Show(data.promo?.Data.icon.GetSprite());
        if (Locked)
            return;
        _chainRenderer.Init(data);
        if (data is MinigamesMainScreen.Data { gameResult: { PossibleAwards: not null } result } page && result != _shownResult)
        {
            _shownResult = result;
            bool hasShownAll = await ShowScoreAward(result);
            if (hasShownAll)
                await MiniGameTutorial.StartLeaderboard(page);
        }
        else
            UpdateView(force: !data.autoshow).Forget();
    }

    /// <summary>Animates points that the player has gained while the screen is open.</summary>
    /// <param name="response">The server's response with the new points and awards.</param>
    public async Task UpdateView(Promotions.CompleteMinigameResponse response)
    {
        if (_promoData is not { } data)
            return;
        _chainRenderer.Init(data);
        if (response.PossibleAwards != null)
            await ShowScoreAward(response);
        else
            await UpdateView(force: false);
    }

    protected override void OnEnable() => OwnWhileEnabled(Promotions.Follow(() => UpdateView(force: false).Forget()));

    /// <summary>Ends the animation. That also completes the task that waits for it, so that the lock is released.</summary>
    protected override void OnDisable() => _flight?.Kill();

    /// <summary>Shows the current score.</summary>
    /// <param name="force">True shows it at once, without animation.</param>
    async Task UpdateView(bool force)
    {
        if (_promo == null || Locked)
            return;
        using var busy = Lock();
        var stage = StageInfo.StageScoreFromTotal(_promo.AwardData, _promo.StageProgressScore, _promo.StageProgressScore).First();
        if (force || Trail.Progress == stage.Share)
            Show(stage);
        else
            await Fly(stage, Trail.Progress);
    }

    /// <summary>Animates the points and awards of a game.</summary>
    /// <returns>False if there was nothing to show, or the player left before the end.</returns>
    async Task<bool> ShowScoreAward(Promotions.CompleteMinigameResponse response)
    {
        if (_promo == null || Locked || response.Stages is not { Length: > 0 } won)
            return false;
        using var busy = Lock();
        using var screen = Object.GetAbove<UIScreen>(inactive: true)?.Lock();
        _chainRenderer.Rewind(won);
        int shown = 0;
        var stages = StageInfo.StageScoreFromTotal(_promo.AwardData, response.LastScore, response.CurrentScore);
        foreach (var stage in stages.Where(stage => stage.startCurrent < stage.total))
        {
            await Fly(stage, (float)stage.startCurrent / stage.total);
            if (IsDestroyed)
                return false;
            if (stage.IsCompletedNow && shown < won.Length)
            {
                bool leadsToTown = await ShowCurrentAward(response, shown);
                if (leadsToTown || IsDestroyed)
                    return false;
                shown++;
            }
            _chainRenderer.SetCurrentAward(won.Length - shown);
        }
        return true;
    }

    /// <summary>Shows the award of a stage that was just completed.</summary>
    /// <param name="response">The server's response to the game.</param>
    /// <param name="index">The index of the stage among those that the game has completed.</param>
    /// <returns>True if the event's main screen was closed to show a new decoration in the town.</returns>
    async Task<bool> ShowCurrentAward(Promotions.CompleteMinigameResponse response, int index)
    {
        await .1f;
        var promo = _promoData!.promo as TLEEventPromoBehaviour;
        if (promo != null)
            await promo.StartStageAwardTutorial();
        if (!_promo!.AwardData.useChain)
        {
            if (promo != null)
                await promo.ShowStageAward(response.ForStage(index));
            return false;
        }
        var won = response.Stages![index];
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
    /// <param name="stage">The stage, with the points at the end of the animation.</param>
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
