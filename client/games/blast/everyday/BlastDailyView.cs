using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>Shows the rounds that the player has won today as a tower of crates, with the daily rewards beside it.</summary>
/// <remarks>A reward is given when the tower reaches its shelf. Players who have only played a few rounds don't have a tower yet.</remarks>
public sealed partial class BlastDailyView : WoodPanel
{
    static readonly Lkey Today = "Today", Locked = "Play a few rounds first", Cooldown = "All won. A new tower in";
    static readonly Lkey RandomAwardDesc = "Something useful from Avani's shelf", RubyAwardDesc = "Rubies buy decorations for the farm";

    readonly MessageTooltip _messageTooltip = new() { position = TooltipPosition.Top };
    readonly AwardsTooltip _awardsTooltip = new() { position = TooltipPosition.Top };
    readonly Tower _tower = new(MaxCompleted);
    readonly Panel _rewards = new();
    readonly Label _cooldown = Lettering.Sentence("", 26).Localized(Cooldown).Centred();

    /// <summary>The daily rewards, by the number of won rounds for which they are given.</summary>
    readonly Dictionary<int, Reward> _rewardByCount = [];

    readonly LockedPart _locked;

    /// <summary>The end of the day whose won rounds are shown.</summary>
    Timestamp _dayEnd = Timestamp.Maximum;

    /// <summary>Locked while an animation is running. The text about the next tower is hidden then, and a new day updates the view only afterwards.</summary>
    readonly NestedLock _animInProgress = new();

    public BlastDailyView()
    {
        TipButton.Clicked = () => ScreenController.Screen<BlastDailyTipScreen>().Show().Forget();
        _locked = new(_awardsTooltip);
        foreach (var daily in BlastData.Instance.dailyRewards)
            if (daily.Reward is { } reward)
                AddReward(daily.completed, reward);
        this.Add(new TitleBoard("", 40, 260).Localized(Today).On(Anchor.Top, y: 2));
        Content.Add(
            _rewards.In(Anchor.Fill),
            _tower.In(Anchor.Fill),
            // The timer stays at the lower end, even if the text above it is hidden.
            new Column { Align = new(.5f, 0), Children = [_cooldown.Sized(220, 70), DayTimer] }.Sized(220, 108).In(Anchor.TopRight, new(0, 24, 16, 0)),
            _locked.At(Tower.Left - 20, 290),
            TipButton.On(Anchor.TopLeft, 46, 56),
            _messageTooltip,
            _awardsTooltip);
        Own(VornSchedule.EachSecond(CheckDay));
    }

    /// <summary>The countdown to the next day, when the player can win the daily rewards again.</summary>
    public TimeLabel DayTimer { get; } = new("", Palette.Mocha, 30);

    public RoundButton TipButton { get; } = new(Tone.Sky, "help", 30);

    /// <summary>Whether the player has received all rewards of today. Before a day's first win, the profile can still count those of an earlier day.</summary>
    public static bool AllDailyRewardsClaimed => Blast.InstanceReadonly.AllDailyRewardsClaimed && Blast.InstanceReadonly.GetCompletedToday() > 0;

    /// <summary>The number of crates on the tower. Each crate stands for a round that the player has won today.</summary>
    public int Count { get; private set; }

    /// <summary>The next midnight on this device. From then on, the player can win the daily rewards again.</summary>
    public static Timestamp Tomorrow => Timestamp.DayStart(GameTime.CurrentDay(GameTime.timezone) + 1, GameTime.timezone);

    static int MaxCompleted => Math.Max(1, BlastData.Instance.dailyRewards.Select(daily => daily.completed).DefaultIfEmpty().Max());

    /// <summary>Shows today's won rounds and daily rewards as the profile contains them.</summary>
    /// <param name="locked">Whether to show the daily rewards as locked, because the caller animates how they are unlocked.</param>
    /// <param name="previous">Whether to leave out the last won round, because the caller animates how its crate falls onto the tower.</param>
    public void Setup(bool locked = false, bool previous = false)
    {
        bool isOpen = !locked && Blast.InstanceReadonly.DailyUnlocked;
        int count = Math.Max(Blast.InstanceReadonly.GetCompletedToday(), AllDailyRewardsClaimed ? MaxCompleted : 0);
        if (previous)
            count = Math.Max(0, count - 1);
        SetState(isOpen ? count : 0, isOpen);
    }

    /// <summary>Shows a number of won rounds as a tower of crates, and marks the daily rewards that they have brought.</summary>
    public void SetState(int count, bool unlocked = true)
    {
        Count = Math.Min(count, MaxCompleted);
        _tower.Object.Active = unlocked;
        _tower.Show(Count);
        foreach (var (completed, reward) in _rewardByCount)
            reward.SetState(unlocked, Count >= completed);
        _locked.Show(!unlocked);
        TipButton.Object.Active = unlocked;
        _cooldown.Object.Active = unlocked && AllDailyRewardsClaimed && !_animInProgress.Locked;
        DayTimer.Object.Active = unlocked;
        _dayEnd = Tomorrow;
        DayTimer.Localized(new LTimeLeft(_dayEnd));
    }

    /// <summary>Adds crates to the tower, one for each newly won round, then gives the daily reward for the last one.</summary>
    /// <param name="reward">The reward, which the counters leave out until the player has seen it. Null if there is none.</param>
    public async Task PlayBarAnim(FakeStack? reward, int from, int completed)
    {
        if (!Blast.InstanceReadonly.DailyUnlocked || completed < 1 || completed > MaxCompleted)
            return;
        await PlayAlone(async () =>
        {
            SetState(from);
            for (int count = from + 1; count <= completed && this.Alive() != null; count++)
                using (ScreenController.LockScreen())
                    await DropCrate(count);
            if (reward != null && this.Alive() != null)
                await Give(reward, _rewardByCount.GetValueOrDefault(completed)?.Picture);
        }, completed);
    }

    /// <summary>Animates how the daily rewards are unlocked. Does nothing if the player hasn't unlocked them.</summary>
    public async Task PlayUnlockAnim(FakeStack reward)
    {
        if (!Blast.InstanceReadonly.DailyUnlocked)
            return;
        await PlayAlone(async () =>
        {
            SetState(0, unlocked: false);
            await Emphasize(_locked.Gift);
            await Show(reward);
            SoundConfig.C.blastDailyUnlock.PlayOnceInUI();
        }, completed: 0);
    }

    /// <summary>Shows again and again how the tower of crates grows, while a tutorial explains it.</summary>
    /// <param name="condition">Returns false when the animation must end.</param>
    public Task PlayLoopedBarAnim(Func<bool> condition)
    {
        return PlayAlone(async () =>
        {
            while (IsWanted())
            {
                SetState(0);
                for (int count = 1; count <= MaxCompleted && IsWanted(); count++)
                    await DropCrate(count);
                if (IsWanted())
                    await Wait.RealSeconds(.6f);
            }
        }, completed: 0);

        bool IsWanted() => this.Alive() != null && condition();
    }

    /// <summary>Plays an animation, during which a new day doesn't update the view.</summary>
    /// <param name="completed">The number of crates that the view shows after the animation.</param>
    async Task PlayAlone(Func<Task> animation, int completed)
    {
        using (_animInProgress.Lock())
            await animation();
        if (this.Alive() != null)
            SetState(completed);
    }

    /// <summary>Makes a reward larger for a moment, before the player gets it.</summary>
    static async Task Emphasize(Image reward)
    {
        using var busy = ScreenController.LockScreen();
        SoundConfig.C.blastDailyReward.PlayOnceInUI();
        await reward.Pulse().Ended;
    }

    /// <summary>Shows a reward on a screen of its own. The counters include it from then on.</summary>
    static async Task Show(FakeStack reward)
    {
        // Waits for other rewards that are still flying to their counters, because the next screen covers the counters.
        using (ScreenController.LockScreen())
            await DropSystem.WaitComplete();
        await ScreenController.Screen<AwardsScreen>().Show(new AwardsScreen.Gift(reward.items, "avani", held: reward)).WaitForClose();
        reward.Dispose();
    }

    void CheckDay()
    {
        if (_dayEnd.Passed && Object.IsLive && !_animInProgress.Locked)
            Setup();
    }

    async Task Give(FakeStack reward, Image? picture)
    {
        if (picture != null)
            await Emphasize(picture);
        await Show(reward);
    }

    /// <summary>Adds a crate to the tower, which falls from above.</summary>
    async Task DropCrate(int count)
    {
        SetState(count);
        await _tower.Drop(count);
    }

    /// <summary>Adds a daily reward. The last one stands on the tower. Shelves are level with the upper edge of the crate that brings their reward.</summary>
    void AddReward(int completed, DropTable reward)
    {
        float top = _tower.GetTop(completed);
        Reward view = completed == MaxCompleted
            ? new TopReward(reward, _messageTooltip).Around(Tower.Left + Tower.CrateWidth / 2, top - TopReward.Rise)
            : new ShelfReward(reward, _messageTooltip).At(Tower.Left + Tower.CrateWidth + 14, top - ShelfReward.BoardTop);
        _rewardByCount[completed] = view;
        _rewards.Add(view);
    }
}
