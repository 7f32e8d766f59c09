using Corvane.Kit;
using Corvane.Modules;
using Corvane.Story;

namespace Corvane.Gui.Events;

/// <summary>Shows the awards of an event's stages, and the player's progress to the next one.</summary>
public sealed class EventChainAwardRenderer : PromoBlockRenderer
{
    readonly Image _rays = Icons.Image("fx-rays", 820);
    readonly ItemStackView _previousAward = new(230, below: true);
    readonly Panel _won;
    IEventStageAwardsProgress? _progress;
    TimeRange? _timeRange;
    int _currentStage;

    /// <summary>The awards of the stages that were just completed. The last one belongs to the stage before the current one.</summary>
    IReadOnlyList<Promotions.StageAwards> _given = [];

    public EventChainAwardRenderer()
    {
        _rays.Color = Color.Hex(0xFFF1C4, .8f);
        _won = new()
        {
            Rect = { Anchor = Anchor.Fill, Margins = 0 },
            Children = [new Image { Color = Palette.Dim.Fade(.35f), Rect = { Anchor = Anchor.Fill, Margins = 0 } }, _rays, _previousAward]
        };
        _won.Add(Lettering.Outlined("", 34).Localized(GlobalKeys.TapToContinue).Around(653, 580));
        _won.Object.Active = false;
        Trail.Clicked = OpenAwardsScreen;
        Rect.Size = Trail.Rect.Size;
        Children = [Trail, _won];
    }

    public AwardTrail Trail { get; } = new();

    EventStageAwardData Data => _progress!.AwardData;

    /// <summary>Shows the player's current stage.</summary>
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
        Trail.Show(GetAward, Math.Min(stage, GetEnd(stage)), GetEnd(stage));
    }

    /// <summary>Shows an award that the player has won, and waits for a click anywhere.</summary>
    public async Task ShowAward(Promotions.StageAwards won)
    {
        _previousAward.SetData(won.raw.FirstOrDefault());
        _won.Object.Active = true;
        _rays.Pop();
        SoundConfig.C.awardsScreenOpen.PlayOnceInUI();
        await _previousAward.Pop().Ended;
        await TutorialSystem.Start(async () =>
        {
            TutorialBehaviour.Instance.CanSkip = false;
            await TutorialSteps.AnyTap();
        });
        if (!IsDestroyed)
            _won.Object.Active = false;
    }

    /// <summary>Returns the index of the last stage. If the stages repeat, returns the last one of the round that contains the given stage.</summary>
    int GetEnd(int stage)
    {
        int count = Data.AwardAmount;
        return Data.useChain || Data.repeatAllStages ? stage - Modulo(stage, count) + count - 1
            : Data.repeatLastStage ? Math.Max(stage, count - 1)
            : count - 1;
    }

    /// <summary>Returns a stage's award, or an empty stack if it isn't known any more. Negative indices are stages of the previous round.</summary>
    ItemStack GetAward(int stage)
    {
        int given = stage - _currentStage + _given.Count;
        if (given >= 0 && given < _given.Count)
            return _given[given].raw.FirstOrDefault();
        if (stage < 0)
            return default;
        int index = Data.repeatLastStage ? Math.Min(stage, Data.AwardAmount - 1) : stage % Data.AwardAmount;
        return Data.useChain ? _progress!.Awards.At(index) : Data.GetAwardBlock(Data.personalAwards[index].blockIndex).awards.FirstOrDefault();
    }

    void OpenAwardsScreen()
    {
        int end = GetEnd(_currentStage), first = end - Data.AwardAmount + 1, stage = Math.Min(_currentStage, end);
        var points = StageInfo.StageScoreFromTotal(Data, _progress!.StageProgressScore, _progress.StageProgressScore).Last();
        ScreenController.Screen<RewardsChainScreen>().Show(new RewardsChainScreen.Data(
            _timeRange, [.. Enumerable.Range(first, Data.AwardAmount).Select(GetAward)], stage - first, points.current, points.total)).Forget();
    }

    static int Modulo(int number, int count) => (number % count + count) % count;
}
