using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

/// <summary>The season's progress bar, with the number of the next stage and the points that it needs. New points count when they reach the bar.</summary>
public sealed class SeasonPassMainProgress : UIComponent, IDropTarget
{
    /// <summary>How long the bar takes to fill, in seconds.</summary>
    const float FillTime = .25f;
    readonly SeasonStageSectionIcon _lantern = new(104);
    readonly Label _stageText = Lettering.Outlined("", 44);
    readonly Bar _bar = new(Tone.Honey, 42);
    readonly Image _target;
    readonly Queue<StageState> _stateQueue = [];
    readonly NestedLock _animating = new();

    /// <summary>The state that the bar shows. While it is moving, the state before.</summary>
    StageState _lastStageState;

    public SeasonPassMainProgress()
    {
        _target = Icons.Image("seasonPoint", 84);
        With = [new ShapeImage { Shape = new BlockShape(Tone.Milk with { Face = Palette.Paper, Light = Palette.White }, 30, 6) }];
        Children =
        [
            _lantern.On(Anchor.Left, 26),
            _stageText.On(Anchor.Left, 26, -14),
            _bar.Sized(560, 42).In(Anchor.TopLeft, new(92, 8, 0, 0)),
            _target.On(Anchor.Right, 38, 4)
        ];
    }

    bool IsBusy => _animating.Locked || DropSystem.Active;

    /// <summary>The state that the bar shows.</summary>
    /// <param name="index">The stage that the player is working towards.</param>
    /// <param name="points">The points towards that stage that have arrived at the bar.</param>
    public readonly record struct StageState(int index, int points);

    /// <summary>Returns the stage and points to show. Points that are still flying don't count, even if they have already completed stages.</summary>
    public static StageState GetStageState(SeasonPassProgress season)
    {
        var stages = season.data.awardsData.awards;
        // The adjustment is negative while points are flying. For example, if 15 points have completed a stage of 50 and 5 count towards the next one, the
        // result is -10 at first, so the bar shows 40 of 50 points.
        int points = season.CurrentStagePoints + FakeInventory.GetAdjustment(ItemStack.SpecialItem(season.data.pointsItem, 1));
        int stage = Math.Min(season.lastCompletedStage + 1, stages.Length - 1);
        // IsLastStage means that all stages are complete.
        if (!season.IsLastStage)
            while (points < 0 && stage > 0)
            {
                stage--;
                points += stages[stage].points;
            }
        return new(stage, Math.Max(points, 0));
    }

    public void SetView()
    {
        if (SeasonPass.InstanceReadonly.progress is { } season)
            SetStageState(season, GetStageState(season));
    }

    /// <summary>Shows the current state, unless points are flying to the bar. These points update the bar when they arrive.</summary>
    public void TryUpdateView()
    {
        if (!IsBusy)
            SetView();
    }

    /// <summary>Waits until all points have arrived and the bar has stopped moving.</summary>
    public async Task WaitComplete()
    {
        while (IsBusy && !IsDestroyed)
            await 0f;
    }

    void IDropTarget.EndFly(ItemStack stack)
    {
        DropSystem.GetPunchTween(_target.Object);
        if (SeasonPass.InstanceReadonly.progress is { } season)
            _stateQueue.Enqueue(GetStageState(season));
        PlayStageStateChange().Forget();
    }

    Vector2 IDropTarget.GetFlyDestination() => _target.Rect.ScreenAt(.5f, .5f);

    /// <summary>Animates the queued changes one after another. For a new stage, the bar fills up and starts from 0. Stages in between are skipped.</summary>
    async Task PlayStageStateChange()
    {
        if (_animating.Locked)
            return;
        using var busy = _animating.Lock();
        while (_stateQueue.TryDequeue(out var next) && SeasonPass.InstanceReadonly?.progress is { } season && !IsDestroyed)
        {
            if (next.index > _lastStageState.index)
            {
                await Fill(season, _lastStageState with { points = season.data.awardsData.GetTotalPoints(_lastStageState.index) });
                SoundConfig.C.levelup.PlayOnceInUI();
                await DropSystem.GetPunchTween(_lantern.Object).Ended;
                SetStageState(season, next with { points = 0 });
            }
            await Fill(season, next);
            _lastStageState = next;
        }
    }

    async Task Fill(SeasonPassProgress season, StageState state)
    {
        Write(season, state);
        await _bar.Animate(_bar.Value, GetShare(season, state), FillTime, value => _bar.Value = value, Ease.Linear).InRealTime().Ended;
    }

    void SetStageState(SeasonPassProgress season, StageState state)
    {
        _lastStageState = state;
        _stageText.Text = $"{state.index}";
        _lantern.Section = season.data.awardsData.GetStageSectionMap().GetValueOrDefault(state.index);
        Write(season, state);
        _bar.Value = GetShare(season, state);
    }

    /// <summary>Writes the points on the bar, such as "30/50". If all stages are complete, writes only the player's points.</summary>
    void Write(SeasonPassProgress season, StageState state) =>
        _bar.Text = season.IsLastStage ? $"{state.points}" : $"{state.points}/{season.data.awardsData.GetTotalPoints(state.index)}";

    static float GetShare(SeasonPassProgress season, StageState state) =>
        season.data.awardsData.GetTotalPoints(state.index) is > 0 and var total && !season.IsLastStage ? state.points / (float)total : 1;
}
