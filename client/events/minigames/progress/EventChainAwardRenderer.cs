using Corvane.Story;

namespace Corvane.Gui.Events;

/// <summary>Shows the awards of an event's stages, and the player's progress to the next one.</summary>
/// <remarks>Part of <see cref="EventPersonalScoreProgressRenderer"/>, which animates the progress and the awards of completed stages.</remarks>
public sealed class EventChainAwardRenderer : PromoBlockRenderer
{
    readonly Image _rays = Icons.Image("fx-rays", 820);
    readonly ItemStackView _wonAward = new(230, below: true);

    /// <summary>The award that the player has just won, in front of the darkened path.</summary>
    readonly Panel _wonOverlay;

    /// <summary>The stages of the event, as they were in the last call of <see cref="Init"/>. Null if the event has none.</summary>
    StageAwardList? _stages;

    TimeRange? _timeRange;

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

    /// <summary>Shows the current stage of an event. Without stages, hides this view.</summary>
    public void Init(PromoView.Data data)
    {
        _stages = data.promo?.Progress is IEventStageAwardsProgress { AwardData.AwardAmount: > 0 } progress ? new(progress) : null;
        Object.Active = _stages != null;
        if (_stages == null)
            return;
        _timeRange = data.promo!.TimeRange;
        SetCurrentAward(0);
    }

    /// <summary>Shows the stage that was current before some awards were given, so that the progress can be animated.</summary>
    /// <remarks>Call <see cref="Init"/> before. It reads the new stage, from which this method counts back.</remarks>
    /// <param name="given">The awards that were just given, one for each completed stage.</param>
    public void Rewind(IReadOnlyList<Promotions.StageAwards> given)
    {
        _stages = _stages! with { Given = given };
        SetCurrentAward(given.Count);
    }

    /// <summary>Shows the current stage or an earlier one.</summary>
    /// <param name="offset">How many stages to go back. 0 shows the current stage.</param>
    public void SetCurrentAward(int offset)
    {
        var (stage, end) = _stages!.GetStage(offset);
        Trail.Show(_stages.GetAward, stage, end);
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

    /// <summary>Opens the list of all awards in the current round of stages.</summary>
    void OpenAwardsScreen()
    {
        var progress = _stages!.Progress;
        var (stage, end) = _stages.GetStage(offset: 0);
        int first = end - progress.AwardData.AwardAmount + 1;
        ItemStack[] awards = [.. Enumerable.Range(first, progress.AwardData.AwardAmount).Select(_stages.GetAward)];
        // Directly after a completed stage, the score belongs to two stages. The second one has the points towards the next award.
        int score = progress.StageProgressScore;
        var points = StageInfo.StageScoreFromTotal(progress.AwardData, score, score).Last();
        var data = new RewardsChainScreen.Data(_timeRange, awards, stage - first, points.current, points.total);
        ScreenController.Screen<RewardsChainScreen>().Show(data).Forget();
    }
}
