namespace Corvane.Gui.Games;

// The truck of the next round. Two buttons above it switch between the round's goals and its possible rewards.
public sealed partial class BlastStartScreen
{
    readonly Panel _truckContainer = new() { With = [new TouchArea()] };

    /// <summary>Marks the button for the rewards if it leads to rewards that the player hasn't looked at yet.</summary>
    readonly NotifyMark _rewardsNotify = new();

    /// <summary>The same truck twice: with the goals of the next round, and with its possible rewards. Only one of them is visible.</summary>
    GoalTruck? _goals, _rewards;

    BlastRewardView[] _rewardViews = [];

    public BlockButton GoalsButton { get; } = new BlockButton(Tone.Honey) { FontSize = 34 }.Localized(Goals);

    public BlockButton RewardsButton { get; } = new BlockButton(Tone.Milk) { FontSize = 34 }.Localized(Awards);

    /// <summary>The truck that is visible now. Exists only after <see cref="FillTruck"/>.</summary>
    GoalTruck VisibleTruck => _goals!.Object.Active ? _goals : _rewards!;

    /// <summary>Creates the truck, the buttons above it that switch between goals and rewards, and the one on it that starts the round.</summary>
    Panel CreateTruckWithButtons()
    {
        GoalsButton.Clicked = () => ShowGoals(pop: true);
        RewardsButton.Clicked = ShowRewards;
        StartButton.Clicked = () => OnClickStart().Forget();
        return new Panel
        {
            Children =
            [
                new Row { Gap = 16, Children = [GoalsButton.Sized(222, 84), RewardsButton.Sized(222, 84)] }.In(Anchor.Top),
                _rewardsNotify.On(Anchor.TopRight, 40, 6),
                _truckContainer.Sized(520, 824).In(Anchor.Bottom),
                StartButton.Sized(492, 126).In(Anchor.Bottom)
            ]
        }.Sized(520, 900);
    }

    /// <summary>Creates the trucks for the next round, and shows its goals.</summary>
    void FillTruck()
    {
        _goals.DestroyObject();
        _rewards.DestroyObject();
        string plate = BlastProgressPanelView.Round[Blast.InstanceReadonly.plays + 1].ToString();
        _goals = Level == null ? new(plate) : CreateTruck(Level);

        ItemStack[] rewards = [.. BlastData.Instance.GetRewardChest()?.PossibleReward.Where(stack => stack.IsAnyItem).DistinctBy(stack => stack.itemId) ?? []];
        _rewards = new GoalTruck(plate, [.. rewards.Select(stack => stack.GetIcon())]);
        _rewardViews = [.. _rewards.Crates.Zip(rewards, (crate, stack) => new BlastRewardView(crate, stack))];
        _truckContainer.Add(_goals.In(Anchor.TopLeft), _rewards.In(Anchor.TopLeft));
        ShowGoals(pop: false);
    }

    static GoalTruck CreateTruck(BlastLevel level) => BlastProgressView.CreateTruck(level, Blast.InstanceReadonly.plays + 1, BlastProgressView.Type.Goal);

    /// <param name="pop">Whether to animate the crates, because the player has clicked the button.</param>
    void ShowGoals(bool pop)
    {
        bool isMarked = _rewardViews.Any(IsNew) && Modules.Tutorial.InstanceReadonly.IsFinished(TutorialId.Blast);
        _rewardsNotify.SetActive(NotifyMark.Type.Exclamation, isMarked);
        Choose(isGoals: true, pop);
    }

    /// <summary>Shows the possible rewards of the next round. From now on, they count as seen.</summary>
    void ShowRewards()
    {
        foreach (var view in _rewardViews)
        {
            bool isNew = IsNew(view);
            view.SetNew(isNew);
            if (isNew)
                Storage.Player().seenRewards.Add(view.Stack.itemId);
        }
        _rewardsNotify.SetActive(NotifyMark.Type.Exclamation, false);
        Choose(isGoals: false, pop: true);
    }

    static bool IsNew(BlastRewardView view) => !Storage.Player().seenRewards.Contains(view.Stack.itemId);

    void Choose(bool isGoals, bool pop)
    {
        _goals?.Object.Active = isGoals;
        _rewards?.Object.Active = !isGoals;
        GoalsButton.Tone = isGoals ? Tone.Honey : Tone.Milk;
        RewardsButton.Tone = isGoals ? Tone.Milk : Tone.Honey;
        if (!pop)
            return;
        var truck = isGoals ? _goals : _rewards;
        foreach (var crate in truck?.Crates ?? [])
            crate.Pop();
    }
}
