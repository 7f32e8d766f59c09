namespace Corvane.Gui.Games;

// The truck of the next round. Two buttons above it switch between the round's goals and its possible rewards.
public sealed partial class BlastStartScreen
{
    /// <summary>The same truck twice: with the goals of the next round, and with its possible rewards. Only one of them is visible.</summary>
    readonly Panel _goals = new(), _rewards = new();

    /// <summary>Marks the button for the rewards if it leads to rewards that the player hasn't looked at yet.</summary>
    readonly NotifyMark _rewardsNotify = new();

    BlastRewardView[] _rewardViews = [];

    public BlockButton GoalsButton { get; } = new BlockButton(Tone.Honey) { FontSize = 34 }.Localized(Goals);

    public BlockButton RewardsButton { get; } = new BlockButton(Tone.Milk) { FontSize = 34 }.Localized(Awards);

    GoalTruck VisibleTruck => (_goals.Object.Active ? _goals : _rewards).Object.GetBelow<GoalTruck>()!;

    /// <summary>Creates the place of the truck, with the two buttons above it. The button that starts the round covers its lower end.</summary>
    Panel CreateTruckWithButtons()
    {
        GoalsButton.Clicked = () => ShowGoals(pop: true);
        RewardsButton.Clicked = ShowRewards;
        StartButton.Clicked = () => OnClickStart().Forget();
        var truck = new Panel { With = [new TouchArea()], Children = [_goals.In(Anchor.Fill), _rewards.In(Anchor.Fill)] };
        return new Panel
        {
            Children =
            [
                new Row { Gap = 16, Children = [GoalsButton.Sized(222, 84), RewardsButton.Sized(222, 84)] }.In(Anchor.Top),
                _rewardsNotify.On(Anchor.TopRight, 40, 6),
                truck.Sized(520, 824).In(Anchor.Bottom),
                StartButton.Sized(492, 126).In(Anchor.Bottom)
            ]
        }.Sized(520, 900);
    }

    /// <summary>Loads the truck for the next round, and shows its goals.</summary>
    void FillTruck()
    {
        string plate = BlastProgressPanelView.Round[Blast.InstanceReadonly.plays + 1].ToString();
        var goals = Level == null ? new GoalTruck(plate) : CreateTruck(Level);
        _goals.Refill(goals.In(Anchor.TopLeft));

        ItemStack[] stacks = [.. GetPossibleRewards()];
        var rewards = new GoalTruck(plate, [.. stacks.Select(stack => stack.GetIcon())]);
        _rewardViews = [.. rewards.Crates.Zip(stacks, (crate, stack) => new BlastRewardView(crate, stack))];
        _rewards.Refill(rewards.In(Anchor.TopLeft));
        ShowGoals(pop: false);
    }

    /// <summary>Creates the truck with the goals of a level.</summary>
    static GoalTruck CreateTruck(BlastLevel level) => BlastProgressView.CreateTruck(level, Blast.InstanceReadonly.plays + 1, BlastProgressView.Type.Goal);

    /// <summary>Returns one stack of each kind of item that the player can get for winning the round.</summary>
    static IEnumerable<ItemStack> GetPossibleRewards() =>
        BlastData.Instance.GetRewardChest()?.PossibleReward.Where(stack => stack.IsAnyItem).DistinctBy(stack => stack.itemId) ?? [];

    /// <param name="pop">Whether to animate the crates, because the player has clicked the button.</param>
    void ShowGoals(bool pop) => Choose(isGoals: true, pop);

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
        Choose(isGoals: false, pop: true);
    }

    static bool IsNew(BlastRewardView view) => !Storage.Player().seenRewards.Contains(view.Stack.itemId);

    void Choose(bool isGoals, bool pop)
    {
        _goals.Object.Active = isGoals;
        _rewards.Object.Active = !isGoals;
        GoalsButton.Tone = isGoals ? Tone.Honey : Tone.Milk;
        RewardsButton.Tone = isGoals ? Tone.Milk : Tone.Honey;
        bool isMarked = _rewardViews.Any(IsNew) && Modules.Tutorial.InstanceReadonly.IsFinished(TutorialId.Blast);
        _rewardsNotify.SetActive(NotifyMark.Type.Exclamation, isMarked);
        if (pop)
            foreach (var crate in VisibleTruck.Crates)
                crate.Pop();
    }
}
