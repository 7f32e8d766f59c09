using Corvane.Gui.Shell;
using Corvane.Trade;

namespace Corvane.Gui.Events;

/// <summary>The progress to the next award, on the main screen of an event. After a game, the new points and awards are animated stage by stage.</summary>
public sealed class EventPersonalScoreProgressRenderer : PromoBlockRenderer
{
    readonly EventChainAwardRenderer _chainRenderer = new();
    readonly NestedLock _lock = new();

    /// <summary>The data of the main screen. Empty before <see cref="Setup"/>.</summary>
    MinigamesMainScreen.Data _promoData = new();

    /// <summary>The game result that was shown last. It isn't animated again when the screen is updated.</summary>
    Promotions.CompleteMinigameResponse? _shownResult;

    public EventPersonalScoreProgressRenderer()
    {
        Rect.Size = _chainRenderer.Rect.Size;
        Children = [_chainRenderer];
    }

    /// <summary>Whether an animation is running. Changes are ignored during that time: the next update after it shows them.</summary>
    public bool Locked => _lock.Locked;

    public AwardTrail Trail => _chainRenderer.Trail;

    // Both are null before Setup and after the event.
    IEventStageAwardsProgress? EventProgress => _promoData.MinigamePromo?.Progress;
    StageInfo? CurrentStage => EventProgress is { } progress ? StageInfo.OfLastPoint(progress.AwardData, progress.StageProgressScore) : null;

    public LockInstance Lock() => _lock.Lock();

    /// <summary>Shows the event's progress. Animates the awards of a new game result, and all new points if the screen has opened automatically.</summary>
    public override async Task Setup(PromoView.Data data)
    {
        _promoData = (MinigamesMainScreen.Data)data;
        Trail.ProgressIcon.Show(_promoData.MinigamePromo!.Data.icon.GetSprite());
        // A new result that comes during an animation is shown by the next call, because _shownResult doesn't change.
        if (Locked)
            return;
        _chainRenderer.Init(_promoData);
        if (_promoData.gameResult is { Stages: not null } result && result != _shownResult)
            await ShowResult(result, _promoData);
        else if (_promoData.autoshow)
            MoveToScore().Forget();
        else if (CurrentStage is { } stage)
            Trail.SetProgress(stage);
    }

    /// <summary>Animates points that the player has got without a game, from the developers' panel of the main screen.</summary>
    public Task UpdateView(Promotions.CompleteMinigameResponse response)
    {
        _chainRenderer.Init(_promoData);
        return response.Stages != null ? ShowScoreAward(response) : MoveToScore();
    }

    protected override void OnEnable() => OwnWhileEnabled(Promotions.Follow(() => MoveToScore().Forget()));

    /// <summary>Animates the points and awards of a game. If the player then sees the leaderboard for the first time, a tutorial explains it.</summary>
    async Task ShowResult(Promotions.CompleteMinigameResponse result, MinigamesMainScreen.Data page)
    {
        _shownResult = result;
        bool hasShownAwards = await ShowScoreAward(result);
        if (hasShownAwards && page.MinigamePromo is { HasLeaderboard: true, Leaderboard: not null } promo)
            await promo.StartLeaderboardTutorial(page);
    }

    /// <summary>Moves the progress to the current score, without any awards. Does nothing while another animation is running.</summary>
    async Task MoveToScore()
    {
        if (Locked || CurrentStage is not { } stage)
            return;
        using var busy = Lock();
        if (Trail.Progress == stage.Share)
            Trail.SetProgress(stage); // The points can differ although the share is the same, such as 5/10 and 10/20.
        else
            await Trail.Fly(stage, from: Trail.Progress);
    }

    /// <summary>Moves the progress through the stages up to the new score, and shows the award after each completed one.</summary>
    /// <returns>True if the player has seen all awards and is still on this screen.</returns>
    async Task<bool> ShowScoreAward(Promotions.CompleteMinigameResponse response)
    {
        if (EventProgress is not { } progress || Locked)
            return false;
        using var busy = Lock();
        // The player can't close the screen until all awards were shown.
        using var screenBusy = Object.GetAbove<UIScreen>(inactive: true)?.Lock();
        // The path first shows the stage that the player had reached before the game.
        _chainRenderer.Init(_promoData, response.Stages!);
        // Each completed stage takes the next award from this queue.
        var awards = new Queue<Promotions.StageAwards>(response.Stages!);
        var stages = StageInfo.StageScoreFromTotal(progress.AwardData, response.LastScore, response.CurrentScore);
        foreach (var stage in stages.Where(stage => stage.startCurrent < stage.total))
        {
            await Trail.Fly(stage, from: (float)stage.startCurrent / stage.total);
            if (IsDestroyed)
                return false;
            if (!stage.IsCompletedNow || !awards.TryDequeue(out var won))
                continue;
            bool leadsToTown = await ShowCurrentAward(response, won);
            if (leadsToTown || IsDestroyed)
                return false;
            // Shows the next stage. The offset counts back from the stage that the player has reached with the new score.
            _chainRenderer.SetCurrentAward(offset: awards.Count);
        }
        return true;
    }

    /// <summary>Shows the award of a completed stage. With <c>useChain</c>, it appears on the path, otherwise on its own screen.</summary>
    /// <returns>True if the player leaves this screen for the town, to see a new decoration there.</returns>
    async Task<bool> ShowCurrentAward(Promotions.CompleteMinigameResponse response, Promotions.StageAwards won)
    {
        // The player sees the completed stage for a tenth of a second.
        await .1f;
        var promo = _promoData.MinigamePromo!;
        await promo.StartStageAwardTutorial();
        if (promo.AwardData.UseChain)
            return await ShowChainAward(won);
        await promo.ShowStageAward(response.ForStage(won));
        return false;
    }

    /// <summary>Shows an award on the path until the next click. Then opens a chest with a decoration, or lets the items fly to their counters.</summary>
    /// <inheritdoc cref="ShowCurrentAward"/>
    async Task<bool> ShowChainAward(Promotions.StageAwards won)
    {
        await _chainRenderer.ShowAward(won);
        if (IsDestroyed)
            return false;
        if (won.GetDecorChest() is { } chest)
            return await GameSceneBureau.OpenSurpriseDecorChest(chest, won.awards);
        DropSystem.DropFrom(Rect, won.awards);
        return false;
    }
}
