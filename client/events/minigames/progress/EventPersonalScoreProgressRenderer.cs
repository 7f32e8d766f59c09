using Corvane.Gui.Shell;
using Corvane.Trade;

namespace Corvane.Gui.Events;

/// <summary>The progress to the next award, on the main screen of an event. After a game, the new points and awards are animated stage by stage.</summary>
public sealed class EventPersonalScoreProgressRenderer : PromoBlockRenderer
{
    /// <summary>The pause between a completed stage and its award, in seconds.</summary>
    const float AwardPause = .1f;

    readonly EventChainAwardRenderer _chainRenderer = new();
    readonly NestedLock _lock = new();

    /// <summary>The data of the main screen, which always has a promotion. Null before <see cref="Setup"/>.</summary>
    MinigamesMainScreen.Data? _promoData;

    /// <summary>The game result that was shown last. It isn't animated again when the screen is updated.</summary>
    Promotions.CompleteMinigameResponse? _shownResult;

    public EventPersonalScoreProgressRenderer()
    {
        Rect.Size = _chainRenderer.Rect.Size;
        Children = [_chainRenderer];
    }

    /// <summary>Whether an animation is running. Other updates are ignored during that time.</summary>
    public bool Locked => _lock.Locked;

    public AwardTrail Trail => _chainRenderer.Trail;

    /// <summary>The player's progress in the event. Null before <see cref="Setup"/> and after the event.</summary>
    IEventStageAwardsProgress? EventProgress => _promoData?.MinigamePromo!.Progress;

    public LockInstance Lock() => _lock.Lock();

    /// <summary>Shows the event's progress. If the screen was opened with a new game result that brought awards, animates these first.</summary>
    public override async Task Setup(PromoView.Data data)
    {
        var page = _promoData = (MinigamesMainScreen.Data)data;
        Trail.ProgressIcon.Show(page.MinigamePromo!.Data.icon.GetSprite());
        // A running animation has already read the stages that it shows.
        if (Locked)
            return;
        _chainRenderer.Init(page);
        if (page.gameResult is { Stages: not null } result && result != _shownResult)
        {
            _shownResult = result;
            bool hasShownAwards = await ShowScoreAward(result);
            if (hasShownAwards && page.MinigamePromo is { HasLeaderboard: true, Leaderboard: not null } promo)
                await promo.StartLeaderboardTutorial(page);
        }
        else
            ShowScore(animate: page.autoshow).Forget();
    }

    /// <summary>Animates points that the player has got without a game, from the developers' panel of the main screen.</summary>
    public async Task UpdateView(Promotions.CompleteMinigameResponse response)
    {
        _chainRenderer.Init(_promoData!);
        if (response.Stages != null)
            await ShowScoreAward(response);
        else
            await ShowScore(animate: true);
    }

    protected override void OnEnable() => OwnWhileEnabled(Promotions.Follow(() => ShowScore(animate: true).Forget()));

    /// <summary>Shows the current score, without any awards. Does nothing while another animation is running.</summary>
    /// <param name="animate">Whether the progress moves to the score. Otherwise, it is there at once.</param>
    async Task ShowScore(bool animate)
    {
        if (EventProgress is not { } progress || Locked)
            return;
        using var busy = Lock();
        var stage = StageInfo.OfLastPoint(progress.AwardData, progress.StageProgressScore);
        if (animate && Trail.Progress != stage.Share)
            await Trail.Fly(stage, Trail.Progress);
        else
            Trail.SetProgress(stage);
    }

    /// <summary>Animates the points of a game stage by stage, and shows the award of each completed stage.</summary>
    /// <returns>False if there was nothing to show, or if the player has left the screen.</returns>
    async Task<bool> ShowScoreAward(Promotions.CompleteMinigameResponse response)
    {
        if (EventProgress is not { } progress || Locked || response.Stages is not { } won)
            return false;
        using var busy = Lock();
        // The player can't close the screen until all awards were shown.
        using var screenBusy = Object.GetAbove<UIScreen>(inactive: true)?.Lock();
        _chainRenderer.Init(_promoData!, won);
        // A stage that was already full before the game has no new points.
        var stages = StageInfo.StageScoreFromTotal(progress.AwardData, response.LastScore, response.CurrentScore)
            .Where(stage => stage.startCurrent < stage.total);
        foreach (var (index, stage) in stages.Index())
        {
            await Trail.Fly(stage, (float)stage.startCurrent / stage.total);
            if (IsDestroyed)
                return false;
            bool hasAward = stage.IsCompletedNow && index < won.Length;
            if (!hasAward)
                continue;
            bool canContinue = await ShowCurrentAward(response, index);
            if (!canContinue)
                return false;
            _chainRenderer.SetCurrentAward(won.Length - index - 1);
        }
        return true;
    }

    /// <summary>Shows the award of a stage that was just completed. If the stages form a chain, it appears on the path, otherwise on its own screen.</summary>
    /// <param name="index">The index of the stage among those that the game has completed.</param>
    /// <returns>False if the player has left the screen.</returns>
    async Task<bool> ShowCurrentAward(Promotions.CompleteMinigameResponse response, int index)
    {
        await AwardPause;
        var promo = _promoData!.MinigamePromo!;
        await promo.StartStageAwardTutorial();
        if (promo.AwardData.useChain)
            return await ShowChainAward(response.Stages![index]);
        await promo.ShowStageAward(response.ForStage(index));
        return !IsDestroyed;
    }

    /// <summary>Shows an award on the path until the next click. Then a decoration is placed in the town, and other items fly to their counters.</summary>
    /// <returns>False if the player has left the screen, for example to see the decoration.</returns>
    async Task<bool> ShowChainAward(Promotions.StageAwards won)
    {
        await _chainRenderer.ShowAward(won);
        if (IsDestroyed)
            return false;
        bool hasDecoration = won.awards.Any(stack => stack.stackType == StackType.SurpriseDecorSlot);
        var package = won.raw.FirstOrDefault(stack => stack.stackType == StackType.DropTable);
        if (hasDecoration && package is { exists: true, dropTable: SurpriseDecorChest chest })
        {
            bool leadsToTown = await GameSceneBureau.OpenSurpriseDecorChest(chest, won.awards);
            return !leadsToTown && !IsDestroyed;
        }
        DropSystem.DropFrom(Rect, won.awards);
        return true;
    }
}
