namespace Corvane.Gui.Games;

// The truck of the next round. Two buttons above it switch between the round's goals and its possible rewards.
public sealed partial class BlastStartScreen
{
    static readonly Lkey Goals = "Goals", Awards = "Awards";

    /// <summary>The truck with the goals, and the same truck with the possible rewards. Only one of them is visible.</summary>
    readonly TruckTabs _trucks;

    /// <summary>Marks the button for the rewards until the player has looked at all of them.</summary>
    readonly NotifyMark _rewardsNotify = new();

    BlastRewardView[] _rewardViews = [];

    public BlockButton GoalsButton { get; } = new BlockButton(Tone.Honey) { FontSize = 34 }.Localized(Goals);

    public BlockButton RewardsButton { get; } = new BlockButton(Tone.Milk) { FontSize = 34 }.Localized(Awards);

    static int RoundNumber => Blast.InstanceReadonly.plays + 1;

    TruckTabs CreateTrucks()
    {
        GoalsButton.Clicked = ShowGoals;
        RewardsButton.Clicked = ShowRewards;
        StartButton.Clicked = () => OnClickStart().Forget();
        var trucks = new TruckTabs(GoalsButton, RewardsButton);
        // The button that starts the round covers the lower end of the truck.
        trucks.Add(_rewardsNotify.On(Anchor.TopRight, 40, 6), StartButton.Sized(492, 126).In(Anchor.Bottom));
        return trucks;
    }

    static GoalTruck CreateTruck(BlastLevel level) => BlastProgressView.CreateTruck(level, RoundNumber, BlastProgressView.Type.Goal);

    /// <summary>Loads the truck for the next round, and shows its goals.</summary>
    void FillTruck()
    {
        string plate = BlastProgressPanelView.Round[RoundNumber].ToString();
        var goals = Level == null ? new GoalTruck(plate) : CreateTruck(Level);
        var possible = BlastData.Instance.GetRewardChest()?.PossibleReward ?? [];
        ItemStack[] stacks = [.. possible.Where(stack => stack.IsAnyItem).DistinctBy(stack => stack.itemId)];
        var rewards = new GoalTruck(plate, [.. stacks.Select(stack => stack.GetIcon())]);
        _rewardViews = [.. rewards.Crates.Zip(stacks, (crate, stack) => new BlastRewardView(crate, stack))];
        _trucks.Fill(goals, rewards);
        bool hasNews = FindNewRewards().Length > 0 && Modules.Tutorial.InstanceReadonly.IsFinished(TutorialId.Blast);
        _rewardsNotify.SetActive(NotifyMark.Type.Exclamation, hasNews);
    }

    ItemId[] FindNewRewards() => [.. _rewardViews.Select(view => view.Stack.itemId).Except(Storage.Player().seenRewards)];

    void ShowGoals() => _trucks.SwitchTo(GoalsButton);

    /// <summary>Shows the possible rewards, and marks the new ones. From now on, all of them count as seen.</summary>
    void ShowRewards()
    {
        var newRewards = FindNewRewards();
        foreach (var view in _rewardViews)
            view.SetNew(newRewards.Contains(view.Stack.itemId));
        Storage.Player().seenRewards.AddRange(newRewards);
        _rewardsNotify.SetActive(NotifyMark.Type.Exclamation, false);
        _trucks.SwitchTo(RewardsButton);
    }
}
