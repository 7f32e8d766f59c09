using Corvane.Gui.Shell;
using Corvane.Trade;
using Corvane.Tutorials;

namespace Corvane.Gui.Events;

/// <summary>The progress to the next award, on the main screen of an event. After a game, the new points and awards are animated stage by stage.</summary>
public sealed class EventPersonalScoreProgressRenderer : PromoBlockRenderer
{
    readonly EventChainAwardRenderer _chainRenderer = new();
    readonly NestedLock _lock = new();

    /// <summary>The data of the main screen, which always has a promotion. Null before <see cref="Setup"/>.</summary>
    MinigamesMainScreen.Data? _promoData;

    /// <summary>The player's progress in the event. Null if the event was already over when the screen showed it.</summary>
    IEventStageAwardsProgress? _progress;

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

    public LockInstance Lock() => _lock.Lock();

    /// <summary>Shows the event's progress. If the screen was opened with a new game result that brought awards, animates these first.</summary>
    public override async Task Setup(PromoView.Data data)
    {
        var page = _promoData = (MinigamesMainScreen.Data)data;
        _progress = page.MinigamePromo!.Progress;
        Trail.ProgressIcon.Show(page.MinigamePromo.Data.icon.GetSprite());
        // A running animation has already read the stages that it shows.
        if (Locked)
            return;
        _chainRenderer.Init(page);
        if (page.gameResult is { PossibleAwards: not null } result && result != _shownResult)
        {
            _shownResult = result;
            bool hasShownAwards = await ShowScoreAward(result);
            if (hasShownAwards)
                await MiniGameTutorial.StartLeaderboard(page);
        }
        else
            ShowScore(animate: page.autoshow).Forget();
    }

    /// <summary>Animates points that the player has got without a game, from the developers' panel of the main screen.</summary>
    public async Task UpdateView(Promotions.CompleteMinigameResponse response)
    {
        if (_promoData == null)
            return;
        _chainRenderer.Init(_promoData);
        if (response.PossibleAwards != null)
            await ShowScoreAward(response);
        else
            await ShowScore(animate: true);
    }

    protected override void OnEnable() => OwnWhileEnabled(Promotions.Follow(() => ShowScore(animate: true).Forget()));

    /// <summary>Shows the current score, without any awards. Does nothing while another animation is running.</summary>
    /// <param name="animate">Whether the progress moves to the score. Otherwise, it is there at once.</param>
    async Task ShowScore(bool animate)
    {
        if (_progress == null || Locked)
            return;
        using var busy = Lock();
        var stage = StageInfo.At(_progress.AwardData, _progress.StageProgressScore);
        if (animate && Trail.Progress != stage.Share)
            await Trail.Fly(stage, Trail.Progress);
        else
            Trail.SetProgress(stage);
    }

    /// <summary>Animates the points of a game stage by stage, and shows the award of each completed stage.</summary>
    /// <returns>False if the screen was closed in the meantime, or if there was nothing to show.</returns>
    async Task<bool> ShowScoreAward(Promotions.CompleteMinigameResponse response)
    {
        if (_progress == null || Locked || response.Stages is not { Length: > 0 } won)
            return false;
        using var busy = Lock();
        // The player can't close the screen until all awards were shown.
        using var screenBusy = Object.GetAbove<UIScreen>(inactive: true)?.Lock();
        _chainRenderer.Init(_promoData!, won);
        int shown = 0;
        foreach (var stage in StageInfo.StageScoreFromTotal(_progress.AwardData, response.LastScore, response.CurrentScore))
        {
            bool wasFullBefore = stage.startCurrent == stage.total;
            if (wasFullBefore)
                continue;
            await Trail.Fly(stage, (float)stage.startCurrent / stage.total);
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

    /// <summary>Shows the award of a stage that was just completed. If the stages form a chain, it appears on the path, otherwise on its own screen.</summary>
    /// <param name="index">The index of the stage among those that the game has completed.</param>
    /// <returns>True if the event's main screen was closed to show a new decoration in the town.</returns>
    async Task<bool> ShowCurrentAward(Promotions.CompleteMinigameResponse response, int index)
    {
        // A short pause between the full stage and its award.
        await .1f;
        var promo = _promoData!.MinigamePromo!;
        await promo.StartStageAwardTutorial();
        if (promo.AwardData.useChain)
            return await ShowChainAward(response.Stages![index]);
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
}
