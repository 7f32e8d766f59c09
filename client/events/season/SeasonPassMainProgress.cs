using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

/// <summary>The season's progress bar, with the number of the next stage and the points that it needs.</summary>
/// <remarks>
/// New points fly to the bar, and count when they arrive. The interface method EndFly then queues the new state, and <see cref="PlayStageStateChange"/> moves
/// the bar to one queued state after another.
/// </remarks>
public sealed class SeasonPassMainProgress : UIComponent, IDropTarget
{
    readonly SeasonStageSectionIcon _lantern = new(104);
    readonly Label _stageText = Lettering.Outlined("", 44);
    readonly Bar _bar = new(Tone.Honey, 42);
    readonly Image _target = Icons.Image("seasonPoint", 84);

    readonly Queue<StageState> _stateQueue = [];

    readonly NestedLock _animating = new();

    /// <summary>The state that the bar shows. While it is moving, the state before.</summary>
    StageState _lastStageState;

    public SeasonPassMainProgress()
    {
        With = [new ShapeImage { Shape = new BlockShape(Tone.Milk with { Face = Palette.Paper, Light = Palette.White }, 30, 6) }];
        Children =
        [
            _lantern.On(Anchor.Left, 26),
            _stageText.On(Anchor.Left, 26, -14),
            _bar.Sized(560, 42).In(Anchor.TopLeft, new(92, 8, 0, 0)),
            _target.On(Anchor.Right, 38, 4)
        ];
    }

    /// <summary>A stage, and the player's points for it. Points that are still flying to the bar don't count.</summary>
    /// <param name="index">The index of the stage that the player is working towards, or of the last one if all stages are complete.</param>
    public readonly record struct StageState(int index, int points);

    /// <summary>Whether points are flying or the bar is moving. Also true while any other reward is flying.</summary>
    bool IsBusy => _animating.Locked || DropSystem.Active;

    /// <summary>Returns the progress that the bar must show now. The awards tab shows the same.</summary>
    public static StageState GetStageState(SeasonPassProgress season)
    {
        var stages = season.data.awardsData.awards;
        int stage = season.lastCompletedStage + 1;
        // The points in the wallet, minus those that are still flying. This can be negative, because a stage spends its points as soon as it is complete.
        int points = FakeInventory.Item(ItemStack.SpecialItem(season.data.pointsItem, 1));
        // After the last stage, the bar stays full, and its text is the number of points that the player has left.
        if (stage >= stages.Length)
            return new(stages.Length - 1, Math.Max(points, 0));
        // Go back to the stage that the bar showed before the flying points. For example, the player had 40 of 50 points and gets 15. This completes the
        // stage, and leaves 5 points in the wallet. Without the flying points, these are 5 - 15 = -10. With the 50 points of the stage, they are 40 again.
        while (points < 0 && stage > 0)
        {
            stage--;
            points += stages[stage].points;
        }
        return new(stage, Math.Max(points, 0));
    }

    /// <summary>Shows the current state without animation.</summary>
    public void SetView()
    {
        if (SeasonPass.InstanceReadonly?.progress is { } season)
            SetStageState(season, GetStageState(season));
    }

    /// <summary>Shows the current state, unless points are flying to the bar. These update the bar when they arrive.</summary>
    public void TryUpdateView()
    {
        if (!IsBusy)
            SetView();
    }

    /// <summary>Waits until all points have arrived and the bar has stopped moving.</summary>
    public Task WaitComplete() => Await.While(() => IsBusy && !IsDestroyed);

    void IDropTarget.EndFly(ItemStack stack)
    {
        DropSystem.GetPunchTween(_target.Object);
        if (SeasonPass.InstanceReadonly?.progress is { } season)
            _stateQueue.Enqueue(GetStageState(season));
        // A moving bar continues to the new state by itself.
        if (!_animating.Locked)
            PlayStageStateChange().Forget();
    }

    Vector2 IDropTarget.GetFlyDestination() => _target.Rect.ScreenAt(.5f, .5f);

    async Task PlayStageStateChange()
    {
        using var busy = _animating.Lock();
        while (_stateQueue.TryDequeue(out var next))
        {
            if (IsDestroyed || SeasonPass.InstanceReadonly?.progress is not { } season)
                return;
            if (next.index > _lastStageState.index)
                await CompleteStage(season, next.index);
            await Fill(season, next);
            _lastStageState = next;
        }
    }

    /// <summary>Fills the bar to its end, and then shows a later stage with an empty bar. Stages in between are skipped.</summary>
    async Task CompleteStage(SeasonPassProgress season, int newStage)
    {
        int stage = _lastStageState.index;
        await Fill(season, new(stage, season.data.awardsData.GetTotalPoints(stage)));
        SoundConfig.C.levelup.PlayOnceInUI();
        await DropSystem.GetPunchTween(_lantern.Object).Ended;
        SetStageState(season, new(newStage, points: 0));
    }

    /// <summary>Writes the new points at once, and then moves the bar to them.</summary>
    async Task Fill(SeasonPassProgress season, StageState state)
    {
        Write(season, state);
        await _bar.Animate(_bar.Value, GetShare(season, state), .25f, value => _bar.Value = value, Ease.Linear).InRealTime().Ended;
    }

    /// <summary>Shows a stage and the points for it without animation.</summary>
    void SetStageState(SeasonPassProgress season, StageState state)
    {
        _lastStageState = state;
        _stageText.Text = $"{state.index}";
        _lantern.Section = season.data.awardsData.GetStageSectionMap().GetValueOrDefault(state.index);
        Write(season, state);
        _bar.Value = GetShare(season, state);
    }

    /// <summary>Writes the player's points on the bar and, if there is a next stage, the points that it needs: "30/50".</summary>
    void Write(SeasonPassProgress season, StageState state) =>
        _bar.Text = GetCost(season, state.index) is { } cost ? $"{state.points}/{cost}" : $"{state.points}";

    static float GetShare(SeasonPassProgress season, StageState state) => GetCost(season, state.index) is > 0 and var cost ? state.points / (float)cost : 1;

    /// <summary>Returns the points that a stage needs. Null as soon as the player has completed all stages, even while the bar still moves.</summary>
    static int? GetCost(SeasonPassProgress season, int stage) => season.IsLastStage ? null : season.data.awardsData.GetTotalPoints(stage);
}
