using Corvane.Kit;
using Corvane.Modules;
using Corvane.Story;

namespace Corvane.Gui.Events;

/// <summary>The awards on the way through an event. A chain of them begins anew after each round, with others.</summary>
public sealed class EventChainAwardRenderer : PromoBlockRenderer
{
    readonly Image _rays = Icons.Image("fx-rays", 820);
    readonly ItemStackView _previousAward = new(230, below: true);
    readonly Panel _won;
    IEventStageAwardsProgress? _progress;
    TimeRange? _timeRange;
    int _currentStage;

    /// <summary>What was given for the stages that were completed just now. The last of them comes before the current stage.</summary>
    IReadOnlyList<Promotions.StageAwards> _given = [];

    public EventChainAwardRenderer()
    {
        _rays.Color = Color.Hex(0xFFF1C4, .8f);
        _won = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 }, Children = [new Image { Color = Palette.Dim.Fade(.35f), Rect = { Anchor = Anchor.Fill, Margins = 0 } }, _rays, _previousAward] };
        _won.Add(Lettering.Outlined("", 34).Localized(GlobalKeys.TapToContinue).Around(653, 580));
        _won.Object.Active = false;
        Trail.Clicked = OpenAwardsScreen;
        Rect.Size = Trail.Rect.Size;
        Children = [Trail, _won];
    }

    public AwardTrail Trail { get; } = new();

    EventStageAwardData Data => _progress!.AwardData;

    /// <summary>Shows the stage in which the player is.</summary>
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

    /// <summary>Goes back to before these awards were given.</summary>
    public void Rewind(IReadOnlyList<Promotions.StageAwards> given)
    {
        _given = given;
        SetCurrentAward(given.Count);
    }

    /// <param name="offset">So many stages before the current one.</param>
    public void SetCurrentAward(int offset)
    {
        int stage = _currentStage - offset;
        Trail.Show(GetAward, Math.Min(stage, GetEnd(stage)), GetEnd(stage));
    }

    /// <summary>Shows what the player has won, until they click anywhere.</summary>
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

    /// <summary>The last stage of the round to which the stage belongs.</summary>
    int GetEnd(int stage)
    {
        int count = Data.AwardAmount;
        return Data.useChain || Data.repeatAllStages ? stage - Modulo(stage, count) + count - 1
            : Data.repeatLastStage ? Math.Max(stage, count - 1)
            : count - 1;
    }

    /// <summary>What a stage gives, or gave. Those of an earlier round have numbers below 0; what they gave is known only if it was now.</summary>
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
