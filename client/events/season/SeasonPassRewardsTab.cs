using Corvane.Story;

namespace Corvane.Gui.Events;

/// <summary>The tab with all stages of the season and their awards. Each stage is drawn as a street lamp.</summary>
/// <remarks>SeasonPassRewardsTab.Changes.cs animates new stages and a new golden pass. SeasonPassRewardsTab.Stages.cs decides what the stages show.</remarks>
public sealed partial class SeasonPassRewardsTab : SeasonPassBaseTab
{
    readonly SimpleList<SeasonPassStageAwardView, StageAwardData> _list =
        new(() => new SeasonPassStageAwardView()) { container = new Row { FitsWidth = true, FitsHeight = true } };
    readonly ScrollView _scrollRect;

    /// <summary>The first and last stage with an award that the player can take. Null if there is none, which also hides the arrows to them.</summary>
    SeasonPassStageAwardView? _leftMinAward, _rightMaxAward;

    /// <summary>Whether the arrows to available awards are hidden while changes are animated. Call <see cref="UpdateAwardTip"/> after setting it.</summary>
    bool _hideAwardTip;

    public SeasonPassRewardsTab()
    {
        _scrollRect = new()
        {
            Horizontal = true,
            With = [new TouchArea()],
            Content = _list.container.Rect,
            Changed = _ => UpdateAwardTip()
        };
        LeftAwardTip = new(Tone.Leaf, "chevronLeft") { Clicked = () => _scrollRect.ScrollTo(_leftMinAward!.Rect).InRealTime() };
        RightAwardTip = new(Tone.Leaf, "chevronRight") { Clicked = () => _scrollRect.ScrollTo(_rightMaxAward!.Rect).InRealTime() };
        Children =
        [
            _scrollRect.In(Anchor.Fill),
            LeftAwardTip.In(Anchor.Left, new(16, 0, 0, 20)),
            RightAwardTip.In(Anchor.Right, new(0, 0, 16, 20)),
            Tooltip
        ];
    }

    public override SeasonPassScreen.TabType Type => SeasonPassScreen.TabType.Awards;

    /// <summary>An arrow at one edge of the tab. It appears if an available award is beyond that edge, and scrolls to the award when clicked.</summary>
    public RoundButton LeftAwardTip { get; }

    /// <inheritdoc cref="LeftAwardTip"/>
    public RoundButton RightAwardTip { get; }

    public SeasonPassPerkTooltip Tooltip { get; } = new();

    public override void SetView(SeasonPassProgress progress, SeasonPassScreen.ScreenData? screenData, bool isTabUpdate)
    {
        int last = progress.lastCompletedStage;
        var stages = StageAwardData.GetAll(progress);
        _list.SetData(stages);
        _leftMinAward = GetStage(Array.FindIndex(stages, stage => stage.HasReadyAward));
        _rightMaxAward = GetStage(Array.FindLastIndex(stages, stage => stage.HasReadyAward));
        // An open tab keeps its scroll position, for example when the player takes an award.
        if (!isTabUpdate && (_leftMinAward ?? GetStage(last)) is { } first)
            GUIUtils.CenterScrollOn(_scrollRect, first.Rect);
        // If there are changes, PlayUpdateAnimations follows. It shows the arrows at its end.
        _hideAwardTip = screenData?.CanUpdateRewards(progress) == true;
        UpdateAwardTip();
        // screenData is the state that the player saw last. It is null if there are no changes to animate.
        if (screenData != null)
            SetLastStateView(screenData.LastCompletedStage, last, screenData.LastHasPass);
    }

    /// <summary>Returns the view of the season's first award, which every player can take from the start.</summary>
    public SeasonPassAwardView GetFirstAwardView() => GetAwardView(0, isGolden: false)!;

    /// <summary>Returns the view of a stage's award, or null if the season has no such stage.</summary>
    public SeasonPassAwardView? GetAwardView(int index, bool isGolden) => isGolden ? GetStage(index)?.GoldenView : GetStage(index)?.SimpleView;

    public void ShowTooltip(UIRect target, AwardItemBaseData award) => Tooltip.Show(target, award);

    /// <summary>Scrolls to an award and shows it to the player.</summary>
    /// <param name="withArrow">True points an arrow at the award until the next click. False opens its tooltip.</param>
    public async Task ShowAward(int index, bool isGolden, bool withArrow)
    {
        if (GetAwardView(index, isGolden) is { } view)
            await (withArrow ? PointAt(view, index) : Explain(view, index));
    }

    /// <summary>Scrolls from the last stage to the first. The season's tutorial uses this to show the player all awards.</summary>
    public async Task ScrollThroughStages()
    {
        _scrollRect.Value = new(1, 0);
        await GUIUtils.DoScrollTo(_scrollRect, 0, 2, Ease.InOutQuad).Ended;
    }

    /// <summary>Shows the stages in the state that the player saw last, so that the changes can be animated.</summary>
    /// <param name="fromStage">The last completed stage at that time. -1 if there was none, so that no stage was marked as the current one.</param>
    void SetLastStateView(int fromStage, int lastCompletedStage, bool lastHasPass)
    {
        if (fromStage < lastCompletedStage)
        {
            // The locker is the character who marks the current stage.
            _list.GetElement(lastCompletedStage).SetLockerActive(false);
            for (int stage = fromStage + 1; stage <= lastCompletedStage; stage++)
                _list.GetElement(stage).SetUncompleted();
            if (GetStage(fromStage) is { } current)
            {
                current.SetLockerActive(true);
                // The animation then fills the way to the next stage from the beginning.
                current.SetProgress(0);
                GUIUtils.CenterScrollOn(_scrollRect, current.Rect);
            }
        }
        if (!lastHasPass)
            foreach (var view in _list.Elements)
                view.SetGoldAwardLocked();
    }

    SeasonPassStageAwardView? GetStage(int index) => _list.Elements.ElementAtOrDefault(index);

    async Task PointAt(SeasonPassAwardView view, int stage) => await TutorialSystem.Start(async () =>
    {
        await ScrollSlowlyTo(stage);
        await TutorialSteps.AnyTap().AddArrow(view);
    });

    async Task Explain(SeasonPassAwardView view, int stage)
    {
        using (Owner.Lock())
            await ScrollSlowlyTo(stage);
        // The season may have ended in the meantime, which closes the screen.
        if (view.Object.IsLive)
            ShowTooltip(view.Rect, view.AwardData);
    }

    Task ScrollSlowlyTo(int stage) => GUIUtils.CenterScrollOnAsync(_scrollRect, _list.GetElement(stage).Rect, .5f, Ease.InOutQuad);

    /// <summary>Shows an arrow at each edge of the tab beyond which the player can take an award.</summary>
    void UpdateAwardTip()
    {
        var visible = _scrollRect.Rect;
        LeftAwardTip.Object.Active = !_hideAwardTip && _leftMinAward?.Rect.In(visible).Center.X < visible.Local.X;
        RightAwardTip.Object.Active = !_hideAwardTip && _rightMaxAward?.Rect.In(visible).Center.X > visible.Local.Right;
    }
}
