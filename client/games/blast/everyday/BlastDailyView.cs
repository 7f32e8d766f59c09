using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Games;

/// <summary>
/// The rounds that were won today, as a tower of crates. What stands on a shelf is won when the tower is as high, and the best
/// waits at its top. Before the player has played a few rounds, there is no tower.
/// </summary>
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

    /// <summary>Of the day that is shown.</summary>
    Timestamp _dayEnd = Timestamp.Maximum;

    /// <summary>A movement owns the view, and a new day has to wait.</summary>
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
        Content.Add(_shelves, _tower, _cooldown.Around(ShelfLeft + 106, 60, 220, 70), DayTimer.Around(ShelfLeft + 106, 112), _locked, TipButton.Around(46, 56), _messageTooltip, _awardsTooltip);
        Own(VornSchedule.EachSecond(CheckDay));
    }

    /// <summary>Counts down to the next tower.</summary>
    public TimeLabel DayTimer { get; } = new("", Palette.Mocha, 30);

    public RoundButton TipButton { get; } = new(Tone.Sky, "help", 30);

    /// <summary>Of this day: after midnight the profile still tells of the one before.</summary>
    public static bool AllDailyRewardsClaimed => Blast.InstanceReadonly.AllDailyRewardsClaimed && Blast.InstanceReadonly.GetCompletedToday() > 0;

    /// <summary>The crates of today's tower.</summary>
    public int Count { get; private set; }

    /// <summary>When the next tower begins.</summary>
    public static Timestamp Tomorrow => Timestamp.DayStart(GameTime.CurrentDay(GameTime.timezone) + 1, GameTime.timezone);

    static int MaxCompleted => Math.Max(1, BlastData.Instance.dailyRewards.Select(daily => daily.completed).DefaultIfEmpty().Max());

    /// <summary>How the day stands.</summary>
    /// <param name="locked">The tower was unlocked just now, and the player is still to see that.</param>
    /// <param name="previous">The player is still to see the last crate fall.</param>
    public void Setup(bool locked = false, bool previous = false)
    {
        bool isOpen = !locked && Blast.InstanceReadonly.DailyUnlocked;
        int count = Math.Max(Blast.InstanceReadonly.GetCompletedToday(), AllDailyRewardsClaimed ? MaxCompleted : 0);
        SetState(isOpen ? Math.Max(0, count - (previous ? 1 : 0)) : 0, isOpen);
    }

    /// <param name="count">Crates on the tower.</param>
    /// <param name="unlocked">There is a tower.</param>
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

    /// <summary>Crates fall on the tower, and what was won with the last one is given.</summary>
    /// <param name="reward">Counters leave it out until then. None if there is nothing.</param>
    /// <param name="from">Crates that lie there already.</param>
    /// <param name="completed">Crates in the end.</param>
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

    /// <summary>The awards of a day are there from now on.</summary>
    /// <param name="reward">Comes with them.</param>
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

    /// <summary>The tower grows again and again while somebody explains it.</summary>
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
        // What the round has brought would fly over this.
        using (ScreenController.LockScreen())
            await DropSystem.WaitComplete();
        await ScreenController.Screen<AwardsScreen>().Show(new AwardsScreen.Gift(reward.items, "avani", held: reward)).WaitForClose();
        reward.Dispose();
    }

    /// <summary>Midnight clears the yard.</summary>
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
        // It lies in front of the gaps, and behind the crates below it.
        var crate = _tower.Children[MaxCompleted - count].Get<ShapeImage>()!;
        await crate.Animate(Fall, 0, .3f, y => crate.Rect.Shift = new(0, y), Ease.OutBounce).InRealTime().Ended;
    }

    /// <summary>Nobody stacks them quite straight.</summary>
    ShapeImage NewCrate(int count) => new ShapeImage { Shape = new CrateShape(CrateShape.Layer.Front), TakesPointers = false }
        .At(Left + count * 7 % 5 * 4 - 8, Bottom - (count - 1) * _step, CrateWidth, _step);

    ShapeImage NewGap(int count) => new ShapeImage { Shape = new PlateShape(Palette.Butter, 14) { Line = (Palette.Crust, 4), IsDashed = true }, TakesPointers = false }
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

    /// <summary>A reward and where it stands.</summary>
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

    /// <summary>Stands in the place of the tower until there is one.</summary>
    sealed class LockedPart : UIComponent
    {
        readonly Label _count = Lettering.Plain("", 40);

        public LockedPart(Action<UIRect> explain)
        {
            var gift = new Button { Clicked = () => explain(Gift.Rect) };
            Gift.Object.Add(gift);
            Rect.Size = new(CrateWidth + 40, 420);
            this.At(Left - 20, 290);
            this.Add(Gift.Around(Rect.Size.X / 2, 90), _count.Around(Rect.Size.X / 2, 210), Lettering.Sentence("", 30).Localized(Locked).Centred().Around(Rect.Size.X / 2, 300, Rect.Size.X, 120));
        }

        public Image Gift { get; } = Icons.Image("gift", 160);

        public void SetActive(bool active)
        {
            Object.Active = active;
            _count.Localized(GlobalKeys.Relative[Blast.InstanceReadonly.plays, BlastData.Instance.requiredPlays]);
        }
    }
}
