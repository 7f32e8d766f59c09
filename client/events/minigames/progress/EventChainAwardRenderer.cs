using Corvane.Story;

namespace Corvane.Gui.Events;

/// <summary>Shows the awards of an event's stages, and the player's progress to the next one.</summary>
/// <remarks>After the last stage, stages can repeat. <see cref="StageRounds"/> explains how.</remarks>
public sealed class EventChainAwardRenderer : PromoBlockRenderer
{
    readonly Image _rays = Icons.Image("fx-rays", 820);
    readonly ItemStackView _wonAward = new(230, below: true);

    /// <summary>The award that the player has just won, in front of the darkened path.</summary>
    readonly Panel _wonOverlay;

    IEventStageAwardsProgress? _progress;
    TimeRange? _timeRange;
    int _currentStage;

    /// <summary>The awards of the stages that were just completed. The last one belongs to the stage before the current one.</summary>
    IReadOnlyList<Promotions.StageAwards> _given = [];

    public EventChainAwardRenderer()
    {
        _rays.Color = Color.Hex(0xFFF1C4, .8f);
        _wonOverlay = new()
        {
            Children =
            [
                new Image { Color = Palette.Dim.Fade(.35f) }.In(Anchor.Fill),
                _rays,
                _wonAward,
                Lettering.Outlined("", 34).Localized(GlobalKeys.TapToContinue).On(Anchor.Bottom, y: 188)
            ]
        };
        _wonOverlay.Object.Active = false;
        Trail.Clicked = OpenAwardsScreen;
        Rect.Size = Trail.Rect.Size;
        Children = [Trail, _wonOverlay.In(Anchor.Fill)];
    }

    public AwardTrail Trail { get; } = new();

    EventStageAwardData Data => _progress!.AwardData;

    StageRounds Rounds => new(Data);

    public void Init(PromoView.Data data)
    {
        _progress = data.promo?.Progress as IEventStageAwardsProgress;
        Object.Active = _progress is { AwardData.AwardAmount: > 0 };
        if (!Object.Active)
            return;
        _given = [];
        _timeRange = data.promo!.TimeRange;
        _currentStage = _progress!.StageProgressCurrentStage;
        SetCurrentAward(0);
    }

    /// <summary>Shows the stage that was current before some awards were given, so that the progress can be animated.</summary>
    /// <remarks>Call <see cref="Init"/> before. It reads the new stage, from which this method counts back.</remarks>
    /// <param name="given">The awards that were just given, one for each completed stage.</param>
    public void Rewind(IReadOnlyList<Promotions.StageAwards> given)
    {
        _given = given;
        SetCurrentAward(given.Count);
    }

    /// <summary>Shows the current stage or an earlier one.</summary>
    /// <param name="offset">How many stages to go back. 0 shows the current stage.</param>
    public void SetCurrentAward(int offset)
    {
        int stage = _currentStage - offset;
        int end = Rounds.GetEnd(stage);
        Trail.Show(GetAward, Math.Min(stage, end), end);
    }

    /// <summary>Shows an award that the player has won, and waits for a click anywhere.</summary>
    public async Task ShowAward(Promotions.StageAwards won)
    {
        _wonAward.SetData(won.raw.FirstOrDefault());
        _wonOverlay.Object.Active = true;
        _rays.Pop();
        SoundConfig.C.awardsScreenOpen.PlayOnceInUI();
        await _wonAward.Pop().Ended;
        // The tutorial step ends with a click anywhere, even outside this screen.
        await TutorialSystem.Start(async () =>
        {
            TutorialBehaviour.Instance.CanSkip = false;
            await TutorialSteps.AnyTap();
        });
        if (!IsDestroyed)
            _wonOverlay.Object.Active = false;
    }

    /// <summary>Returns a stage's award, or an empty stack if it isn't known any more.</summary>
    /// <param name="stage">The index of the stage. Negative for stages of the previous round of a chain, whose awards are known only if just given.</param>
    ItemStack GetAward(int stage)
    {
        int firstGiven = _currentStage - _given.Count;
        if (stage >= firstGiven && stage < _currentStage)
            return _given[stage - firstGiven].raw.FirstOrDefault();
        if (stage < 0)
            return default;
        int index = Rounds.GetIndex(stage);
        return Data.useChain ? _progress!.Awards.At(index) : Data.GetAwardBlock(Data.personalAwards[index].blockIndex).awards.FirstOrDefault();
    }

    void OpenAwardsScreen()
    {
        int end = Rounds.GetEnd(_currentStage);
        int first = end - Data.AwardAmount + 1;
        int stage = Math.Min(_currentStage, end);
        ItemStack[] awards = [.. Enumerable.Range(first, Data.AwardAmount).Select(GetAward)];
        // The last stage, because the screen shows the points towards the next award, even directly after a completed stage.
        var points = StageInfo.StageScoreFromTotal(Data, _progress!.StageProgressScore, _progress.StageProgressScore).Last();
        ScreenController.Screen<RewardsChainScreen>().Show(new RewardsChainScreen.Data(_timeRange, awards, stage - first, points.current, points.total)).Forget();
    }
}
