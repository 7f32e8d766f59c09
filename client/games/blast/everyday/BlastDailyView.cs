namespace Corvane.Gui.Games;

/// <summary>Shows the rounds that the player has won today as a tower of crates, with the daily rewards beside it.</summary>
/// <remarks>
/// A reward is given when the tower reaches its shelf. Players who have only played a few rounds don't have a tower yet. This file shows a state without
/// animation. BlastDailyView.Animations.cs lets the tower grow, BlastDailyView.Parts.cs draws it, and BlastDailyView.Rewards.cs the rewards.
/// </remarks>
public sealed partial class BlastDailyView : WoodPanel
{
    static readonly Lkey Today = "Today", Locked = "Play a few rounds first", Cooldown = "All won. A new tower in";

    readonly MessageTooltip _messageTooltip = new() { position = TooltipPosition.Top };
    readonly AwardsTooltip _awardsTooltip = new() { position = TooltipPosition.Top };
    readonly Tower _tower = new(FullCount);
    readonly LockedPart _locked;
    readonly RoundButton _tipButton = new(Tone.Sky, "help", 30) { Clicked = () => ScreenController.Screen<BlastDailyTipScreen>().Show().Forget() };
    readonly Label _cooldown = Lettering.Sentence("", 26).Localized(Cooldown).Centred();

    /// <summary>The daily rewards, by the number of crates for which they are given.</summary>
    readonly Dictionary<int, Reward> _rewardByCount = [];

    /// <summary>The end of the day for which <see cref="Setup"/> was last called.</summary>
    Timestamp _dayEnd = Timestamp.Maximum;

    public BlastDailyView()
    {
        _locked = new(_awardsTooltip);
        this.Add(new TitleBoard("", 40, 260).Localized(Today).On(Anchor.Top, y: 2));
        foreach (var daily in BlastData.Instance.dailyRewards)
            if (daily.Reward is { } reward)
                _rewardByCount[daily.completed] = CreateReward(reward, daily.completed);
        Content.Add([.. _rewardByCount.Values]);
        Content.Add(
            _tower.In(Anchor.Fill),
            // The timer stays at the lower end, even if the text above it is hidden.
            new Column { Align = new(.5f, 0), Children = [_cooldown.Sized(220, 70), DayTimer] }.Sized(220, 108).In(Anchor.TopRight, new(0, 24, 16, 0)),
            _locked,
            _tipButton.On(Anchor.TopLeft, 46, 56),
            _messageTooltip,
            _awardsTooltip);
        Own(VornSchedule.EachSecond(CheckDay));
    }

    public TimeLabel DayTimer { get; } = new("", Palette.Mocha, 30);

    /// <summary>Whether the player has received all rewards of today. Before a day's first win, the profile can still count those of an earlier day.</summary>
    public static bool AllDailyRewardsClaimed => Blast.InstanceReadonly.AllDailyRewardsClaimed && Blast.InstanceReadonly.GetCompletedToday() > 0;

    /// <summary>The number of crates on the tower. Each crate stands for a round that the player has won today.</summary>
    public int Count { get; private set; }

    /// <summary>The next midnight on this device. From then on, the player can win the daily rewards again.</summary>
    public static Timestamp Tomorrow => Timestamp.DayStart(GameTime.CurrentDay(GameTime.timezone) + 1, GameTime.timezone);

    /// <summary>The number of crates on the complete tower, which brings the last daily reward.</summary>
    static int FullCount => Math.Max(1, BlastData.Instance.dailyRewards.Select(daily => daily.completed).DefaultIfEmpty().Max());

    /// <summary>Shows today's won rounds and daily rewards as the profile contains them. A new day repeats this automatically.</summary>
    /// <param name="locked">Whether to show the daily rewards as locked, because the caller animates how they are unlocked.</param>
    /// <param name="previous">Whether to leave out the last won round, because the caller animates how its crate falls onto the tower.</param>
    public void Setup(bool locked = false, bool previous = false)
    {
        _dayEnd = Tomorrow;
        DayTimer.Localized(new LTimeLeft(_dayEnd));
        if (locked || !Blast.InstanceReadonly.DailyUnlocked)
        {
            SetState(0, unlocked: false);
            return;
        }
        // A player who has all rewards also has a complete tower, even if a patch has made it higher since then.
        int count = Math.Max(Blast.InstanceReadonly.GetCompletedToday(), AllDailyRewardsClaimed ? FullCount : 0);
        SetState(previous ? Math.Max(0, count - 1) : count);
    }

    /// <summary>Shows a tower with a number of crates, and marks the daily rewards that it has reached.</summary>
    /// <param name="unlocked">Whether the player has a tower. Otherwise, the view shows how many of the necessary rounds were played.</param>
    public void SetState(int count, bool unlocked = true)
    {
        Count = Math.Min(count, FullCount);
        _tower.Object.Active = unlocked;
        _tower.Show(Count);
        foreach (var (needed, reward) in _rewardByCount)
            reward.SetState(unlocked, given: Count >= needed);
        _locked.Show(!unlocked);
        _tipButton.Object.Active = unlocked;
        DayTimer.Object.Active = unlocked;
        _cooldown.Object.Active = unlocked && AllDailyRewardsClaimed && !_animInProgress.Locked;
    }

    void CheckDay()
    {
        if (_dayEnd.Passed && Object.IsLive && !_animInProgress.Locked)
            Setup();
    }
}
