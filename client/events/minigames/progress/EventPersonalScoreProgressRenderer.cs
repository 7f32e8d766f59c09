namespace Corvane.Gui.Events;

/// <summary>The progress to the next award, on the main screen of an event. After a game, the new points and awards are animated stage by stage.</summary>
public sealed partial class EventPersonalScoreProgressRenderer : PromoBlockRenderer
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

    /// <summary>Whether an animation is running. Other updates are ignored during that time.</summary>
    public bool Locked => _lock.Locked;

    public AwardTrail Trail => _chainRenderer.Trail;

    // Both are null before Setup and after the event.
    IEventStageAwardsProgress? EventProgress => _promoData.MinigamePromo?.Progress;
    StageInfo? CurrentStage => EventProgress is { } progress ? StageInfo.OfLastPoint(progress.AwardData, progress.StageProgressScore) : null;

    public LockInstance Lock() => _lock.Lock();

    /// <summary>Shows the event's progress. If the screen was opened with a new game result that brought awards, animates these first.</summary>
    public override async Task Setup(PromoView.Data data)
    {
        var page = (MinigamesMainScreen.Data)data;
        var promo = page.MinigamePromo!;
        _promoData = page;
        Trail.ProgressIcon.Show(promo.Data.icon.GetSprite());
        // A running animation has already read the stages that it shows.
        if (Locked)
            return;
        _chainRenderer.Init(page);
        if (page.gameResult is { Stages: not null } result && result != _shownResult)
        {
            _shownResult = result;
            bool hasShownAwards = await ShowScoreAward(result);
            if (hasShownAwards && promo is { HasLeaderboard: true, Leaderboard: not null })
                await promo.StartLeaderboardTutorial(page);
        }
        else if (page.autoshow)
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

    /// <summary>Moves the progress to the current score, without any awards. Does nothing while another animation is running.</summary>
    async Task MoveToScore()
    {
        if (Locked || CurrentStage is not { } stage)
            return;
        using var busy = Lock();
        if (Trail.Progress == stage.Share)
            Trail.SetProgress(stage);
        else
            await Trail.Fly(stage, Trail.Progress);
    }
}
