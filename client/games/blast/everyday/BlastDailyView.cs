using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Games;

/// <summary>Shows the rounds that the player has won today as a tower of crates, with the daily rewards beside it.</summary>
/// <remarks>A reward is given when the tower reaches its shelf. Players who have only played a few rounds don't have a tower yet.</remarks>
public sealed class BlastDailyView : WoodPanel
{
    const float Bottom = 722, Left = 76, CrateWidth = 190, TallestCrate = 76, TowerHeight = 608, ShelfLeft = Left + CrateWidth + 14, Fall = 260;

    static readonly Lkey Today = "Today", Locked = "Play a few rounds first", Cooldown = "All won. A new tower in";
    static readonly Lkey RandomAwardDesc = "Something useful from Avani's shelf", RubyAwardDesc = "Rubies buy decorations for the farm";

    readonly MessageTooltip _messageTooltip = new() { position = TooltipPosition.Top };
    readonly AwardsTooltip _awardsTooltip = new() { position = TooltipPosition.Top };
    readonly Panel _tower = new(), _shelves = new();
    readonly Label _cooldown = Lettering.Sentence("", 26).Localized(Cooldown).Centred();
    readonly Dictionary<int, Shelf> _shelfByCount = [];
    readonly LockedPart _locked;
    readonly float _step;

    /// <summary>The end of the day whose won rounds are shown.</summary>
    Timestamp _dayEnd = Timestamp.Maximum;

    /// <summary>Whether an animation is running. If a new day begins during the animation, the view is updated afterwards.</summary>
    bool _animInProgress;

    public BlastDailyView()
    {
        _step = MathF.Min(TallestCrate, TowerHeight / MaxCompleted);
        Object.AddChild(new TitleBoard("", 40, 260) { Rect = { Anchor = Anchor.Top with { Pivot = new(.5f) }, Position = new(0, -2) } }.Localized(Today));
        TipButton.Clicked = () => ScreenController.Screen<BlastDailyTipScreen>().Show().Forget();
        _locked = new(reward => _awardsTooltip.Show(reward, BlastData.Instance.unlockReward.ToVariant()?.PossibleReward ?? []));
        foreach (var panel in (Panel[])[_tower, _shelves])
            (panel.Rect.Anchor, panel.Rect.Margins) = (Anchor.Fill, 0);
        foreach (var daily in BlastData.Instance.dailyRewards)
            if (daily.Reward is { } reward)
                AddShelf(daily.completed, reward);
        Content.Add(
            _shelves,
            _tower,
            _cooldown.Around(ShelfLeft + 106, 60, 220, 70),
            DayTimer.Around(ShelfLeft + 106, 112),
            _locked,
            TipButton.Around(46, 56),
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
        SetState(isOpen ? Math.Max(0, count - (previous ? 1 : 0)) : 0, isOpen);
    }

    /// <summary>Shows a number of won rounds as a tower of crates, and marks the daily rewards that they have brought.</summary>
    /// <param name="count">The number of won rounds, which is the number of crates.</param>
    /// <param name="unlocked">Whether the player has unlocked the daily rewards.</param>
    public void SetState(int count, bool unlocked = true)
    {
        Count = Math.Min(count, MaxCompleted);
        _tower.Object.DestroyChildren();
        for (int i = MaxCompleted; unlocked && i > 0; i--)
            _tower.Add(i <= Count ? NewCrate(i) : NewGap(i));
        foreach (var (completed, shelf) in _shelfByCount)
            shelf.SetState(unlocked, Count >= completed);
        _locked.SetActive(!unlocked);
        bool isOver = unlocked && AllDailyRewardsClaimed && !_animInProgress;
        _cooldown.Object.Active = isOver;
        DayTimer.Object.Active = unlocked;
        _dayEnd = Tomorrow;
        DayTimer.Localized(new LTimeLeft(_dayEnd));
        TipButton.Object.Active = unlocked;
    }

    /// <summary>Adds crates to the tower, one for each newly won round, then gives the daily reward for the last one.</summary>
    /// <param name="reward">The reward, which the counters leave out until the player has seen it. Null if there is none.</param>
    /// <param name="from">The number of crates at the start.</param>
    /// <param name="completed">The number of crates at the end.</param>
    public async Task PlayBarAnim(FakeStack? reward, int from, int completed)
    {
        if (!Blast.InstanceReadonly.DailyUnlocked || completed < 1 || completed > MaxCompleted)
            return;
        _animInProgress = true;
        try
        {
            SetState(from);
            for (int count = from + 1; count <= completed && this.Alive() != null; count++)
                using (ScreenController.LockScreen())
                    await DropCrate(count);
            if (reward != null && this.Alive() != null)
                await Give(reward, _shelfByCount.GetValueOrDefault(completed));
        }
        finally
        {
            _animInProgress = false;
        }
        if (this.Alive() != null)
            SetState(completed);
    }

    /// <summary>Animates how the daily rewards are unlocked. Does nothing if the player hasn't unlocked them.</summary>
    /// <param name="reward">The reward that the player gets for unlocking them.</param>
    public async Task PlayUnlockAnim(FakeStack reward)
    {
        if (!Blast.InstanceReadonly.DailyUnlocked)
            return;
        _animInProgress = true;
        try
        {
            SetState(0, unlocked: false);
            using (ScreenController.LockScreen())
            {
                SoundConfig.C.blastDailyReward.PlayOnceInUI();
                await _locked.Gift.Pulse().Ended;
            }
            await Show(reward);
            SoundConfig.C.blastDailyUnlock.PlayOnceInUI();
        }
        finally
        {
            _animInProgress = false;
        }
        if (this.Alive() != null)
            SetState(0);
    }

    /// <summary>Shows again and again how the tower of crates grows, while a tutorial explains it.</summary>
    /// <param name="condition">Returns false when the animation must end.</param>
    public async Task PlayLoopedBarAnim(Func<bool> condition)
    {
        _animInProgress = true;
        try
        {
            while (IsWanted())
            {
                SetState(0);
                for (int count = 1; count <= MaxCompleted && IsWanted(); count++)
                    await DropCrate(count);
                if (IsWanted())
                    await Wait.RealSeconds(.6f);
            }
        }
        finally
        {
            _animInProgress = false;
        }
        if (this.Alive() != null)
            SetState(0);

        bool IsWanted() => this.Alive() != null && condition();
    }

    static async Task Show(FakeStack reward)
    {
        // Waits for other rewards that are still flying to their counters, because the next screen covers the counters.
        using (ScreenController.LockScreen())
            await DropSystem.WaitComplete();
        await ScreenController.Screen<AwardsScreen>().Show(new AwardsScreen.Gift(reward.items, "avani", held: reward)).WaitForClose();
        reward.Dispose();
    }

    /// <summary>Updates the view when a new day has begun.</summary>
    void CheckDay()
    {
        if (_dayEnd.Passed && Object.IsLive && !_animInProgress)
            Setup();
    }

    async Task Give(FakeStack reward, Shelf? shelf)
    {
        if (shelf != null)
            using (ScreenController.LockScreen())
            {
                SoundConfig.C.blastDailyReward.PlayOnceInUI();
                await shelf.Good.Pulse().Ended;
            }
        await Show(reward);
    }

    async Task DropCrate(int count)
    {
        SetState(count);
        // The first child is the top of the tower, so that lower crates are drawn in front of higher ones.
        var crate = _tower.Children[MaxCompleted - count].Get<ShapeImage>()!;
        await crate.Animate(Fall, 0, .3f, y => crate.Rect.Shift = new(0, y), Ease.OutBounce).InRealTime().Ended;
    }

    /// <summary>Creates a crate of the tower. Each crate is shifted a little, so that the tower isn't quite straight.</summary>
    ShapeImage NewCrate(int count) => new ShapeImage { Shape = new CrateShape(CrateShape.Layer.Front), TakesPointers = false }
        .At(Left + count * 7 % 5 * 4 - 8, Bottom - (count - 1) * _step, CrateWidth, _step);

    ShapeImage NewGap(int count) =>
        new ShapeImage { Shape = new PlateShape(Palette.Butter, 14) { Line = (Palette.Crust, 4), IsDashed = true }, TakesPointers = false }
            .At(Left, Bottom - (count - 1) * _step + 4, CrateWidth, _step - 8);

    void AddShelf(int completed, DropTable reward)
    {
        bool isTop = completed == MaxCompleted;
        var shelf = new Shelf(reward, isTop);
        shelf.Clicked = () => _messageTooltip.Show(shelf.Good.Rect, isTop ? RubyAwardDesc : RandomAwardDesc);
        float y = Bottom - (completed - 1) * _step;
        _shelfByCount[completed] = shelf;
        _shelves.Add(isTop ? shelf.Around(Left + CrateWidth / 2, y - 66, 150, 150) : shelf.At(ShelfLeft, y - 116, 210, 140));
    }

    /// <summary>A daily reward on its shelf. The last reward has no shelf, because it stands on top of the tower of crates.</summary>
    sealed class Shelf : UIComponent
    {
        readonly Button _button = new();
        readonly UIComponent _check = Badge.Check(22);
        readonly ShapeImage? _board;

        public Shelf(DropTable reward, bool isTop)
        {
            Good = Icons.Image(reward.icon.guid, isTop ? 150 : 128);
            With = [_button, new TouchArea()];
            if (!isTop)
                this.Add(_board = new ShapeImage { Shape = new BlockShape(Palette.Wood, 8, 7), TakesPointers = false }.At(0, 116, 210, 24));
            this.Add(isTop ? Good.Around(75, 75) : Good.Around(108, 64), _check.Around(isTop ? 128 : 162, 24));
        }

        public Image Good { get; }

        public Action? Clicked { set => _button.Clicked = value; }

        public void SetState(bool unlocked, bool given)
        {
            _check.Object.Active = unlocked && given;
            Good.Color = Color.White.Fade(unlocked ? 1 : .45f);
            _board?.Color = Color.White.Fade(unlocked ? 1 : .6f);
        }
    }

    /// <summary>Shown while the daily rewards are locked. Counts the rounds that unlock them.</summary>
    sealed class LockedPart : UIComponent
    {
        readonly Label _count = Lettering.Plain("", 40);

        public LockedPart(Action<UIRect> explain)
        {
            var gift = new Button { Clicked = () => explain(Gift.Rect) };
            Gift.Object.Add(gift);
            Rect.Size = new(CrateWidth + 40, 420);
            this.At(Left - 20, 290);
            this.Add(
                Gift.Around(Rect.Size.X / 2, 90),
                _count.Around(Rect.Size.X / 2, 210),
                Lettering.Sentence("", 30).Localized(Locked).Centred().Around(Rect.Size.X / 2, 300, Rect.Size.X, 120));
        }

        public Image Gift { get; } = Icons.Image(BlastData.Instance.unlockReward.ToVariant()?.icon.guid ?? "gift", 160);

        public void SetActive(bool active)
        {
            Object.Active = active;
            _count.Localized(GlobalKeys.Relative[Blast.InstanceReadonly.plays, BlastData.Instance.requiredPlays]);
        }
    }
}
