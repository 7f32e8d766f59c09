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

    /// <summary>Shows the stage of an event that the player has reached. Hides this view if the event has no stages.</summary>
    /// <param name="given">
    /// The awards that the player has just got, one for each completed stage. The view then shows the stage before them, so that they can be animated.
    /// </param>
    public void Init(PromoView.Data data, params IReadOnlyList<Promotions.StageAwards> given)
    {
        var progress = data.promo?.Progress as IEventStageAwardsProgress;
        _stages = progress is { AwardData.AwardAmount: > 0 } ? new(progress, given) : null;
        _timeRange = data.promo?.TimeRange;
        Object.Active = _stages != null;
        if (_stages != null)
            SetCurrentAward(given.Count);
    }

    /// <summary>Shows the current stage or an earlier one.</summary>
    /// <param name="offset">How many stages to go back. 0 shows the current stage.</param>
    public void SetCurrentAward(int offset)
    {
        int stage = _stages!.GetStage(offset);
        Trail.Show(_stages.GetAward, stage, _stages.GetEnd(stage));
    }

    /// <summary>Shows an award that the player has won, and waits for a click anywhere.</summary>
    public async Task ShowAward(Promotions.StageAwards won)
    {
        _wonAward.SetData(won.raw.FirstOrDefault());
        _wonOverlay.Object.Active = true;
        _rays.Pop();
        SoundConfig.C.awardsScreenOpen.PlayOnceInUI();
        await _wonAward.Pop().Ended;
        // The tutorial step ends with a click anywhere, even outside this screen. If another tutorial is running, the award disappears without a click.
        await TutorialSystem.Start(async () =>
        {
            TutorialBehaviour.Instance.CanSkip = false;
            await TutorialSteps.AnyTap();
        });
        if (!IsDestroyed)
            _wonOverlay.Object.Active = false;
    }

    void OpenAwardsScreen() => ScreenController.Screen<RewardsChainScreen>().Show(_stages!.GetRound(_timeRange)).Forget();
}
