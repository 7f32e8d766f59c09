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
    Promotions.CompleteMinigameResponse? _shown;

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

    public override async Task Setup(PromoView.Data data)
    {
        _promoData = data;
        _promo = data.promo?.Progress as IEventStageAwardsProgress;
        Trail.ProgressIcon.Show(data.promo?.Data.icon.GetSprite());
        if (Locked)
            return;
        _chainRenderer.Init(data);
        if (data is MinigamesMainScreen.Data { gameResult: { PossibleAwards: not null } won } page && won != _shown)
        {
            _shown = won;
            if (await ShowScoreAward(won))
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
        foreach (var stage in StageInfo.StageScoreFromTotal(_promo.AwardData, response.LastScore, response.CurrentScore)
            .Where(stage => stage.startCurrent < stage.total))
        {
            await Fly(stage, (float)stage.startCurrent / stage.total);
            if (!IsDestroyed && stage.IsCompletedNow && shown < won.Length && await ShowCurrentAward(response, shown++))
                return false;
            if (IsDestroyed)
                return false;
            _chainRenderer.SetCurrentAward(won.Length - shown);
        }
        return true;
    }

    /// <summary>Shows the award of a stage that was just completed.</summary>
    /// <returns>True if the event's main screen was closed to show a new decoration in the town.</returns>
    async Task<bool> ShowCurrentAward(Promotions.CompleteMinigameResponse response, int index)
    {
        await .1f;
        var promo = _promoData!.promo as TLEEventPromoBehaviour;
        await (promo?.StartStageAwardTutorial() ?? Task.CompletedTask);
        if (!_promo!.AwardData.useChain)
        {
            await (promo?.ShowStageAward(response.ForStage(index)) ?? Task.CompletedTask);
            return false;
        }
        var won = response.Stages![index];
        await _chainRenderer.ShowAward(won);
        if (IsDestroyed)
            return false;
        if (won.awards.Any(stack => stack.stackType == StackType.SurpriseDecorSlot)
            && won.raw.FirstOrDefault(stack => stack.stackType == StackType.DropTable) is { exists: true, dropTable: SurpriseDecorChest chest })
            return await GameSceneBureau.OpenSurpriseDecorChest(chest, won.awards);
        DropSystem.DropFrom(Rect, won.awards);
        return false;
    }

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
