namespace Corvane.Gui.Games;

// The parts of the view: the tower of crates, the shelves beside it with the daily rewards, and what is shown until these are unlocked.
public sealed partial class BlastDailyView
{
    /// <summary>The tower has a crate for each round that the player has won today, and outlines for those that can still be won.</summary>
    /// <remarks>Crates are numbered from 1, from the bottom up. The component covers the whole paper, so its coordinates are those of the paper.</remarks>
    sealed class Tower : UIComponent
    {
        /// <summary>The upper edge of the lowest crate, and how far a new crate falls onto the tower, in UI units.</summary>
        const float LowestCrate = 722, Fall = 260;

        const float TallestCrate = 76, TowerHeight = 608;

        /// <summary>How far each crate is shifted to the right, so that the tower isn't quite straight. Repeats after the last value.</summary>
        static readonly float[] Shifts = [0, 8, -4, 4, -8];

        readonly float _crateHeight = MathF.Min(TallestCrate, TowerHeight / MaxCompleted);

        /// <summary>Returns the upper edge of a crate, in UI units from the top.</summary>
        public float GetTop(int number) => LowestCrate - (number - 1) * _crateHeight;

        public void Show(int count)
        {
            Object.DestroyChildren();
            // From the top down, so that lower crates are drawn in front of higher ones.
            for (int number = MaxCompleted; number > 0; number--)
                this.Add(number <= count ? NewCrate(number) : NewGap(number));
        }

        /// <summary>Lets a crate fall from above to its place.</summary>
        public Task Drop(int number)
        {
            // The first child is the top of the tower.
            var crate = Children[MaxCompleted - number].Get<ShapeImage>()!;
            return crate.Animate(Fall, 0, .3f, y => crate.Rect.Shift = new(0, y), Ease.OutBounce).InRealTime().Ended;
        }

        ShapeImage NewCrate(int number) => new CrateShape(CrateShape.Layer.Front).Drawn()
            .At(TowerLeft + Shifts[(number - 1) % Shifts.Length], GetTop(number), CrateWidth, _crateHeight);

        ShapeImage NewGap(int number) => (new PlateShape(Palette.Butter, 14) { Line = (Palette.Crust, 4), IsDashed = true }).Drawn()
            .At(TowerLeft, GetTop(number) + 4, CrateWidth, _crateHeight - 8);
    }

    /// <summary>A daily reward on its shelf. The last reward has no shelf, because it stands on top of the tower of crates.</summary>
    sealed class Shelf : UIComponent
    {
        /// <summary>The distance from the upper edge of this component to the shelf's board, in UI units.</summary>
        public const float BoardTop = 116;

        const float BoardHeight = 24;

        readonly Button _button = new();
        readonly UIComponent _check = Badge.Check(22);
        readonly ShapeImage? _board;

        public Shelf(DropTable reward, bool isTop)
        {
            Good = Icons.Image(reward.icon.guid, isTop ? 150 : 128);
            With = [_button, new TouchArea()];
            if (isTop)
            {
                Rect.Size = Good.Rect.Size;
                Children = [Good, _check.On(Anchor.TopRight, 22, 24)];
            }
            else
            {
                _board = new BlockShape(Palette.Wood, 8, 7).Drawn();
                Rect.Size = new(210, BoardTop + BoardHeight);
                Children = [_board.Sized(height: BoardHeight).In(Anchor.FillBottom), Good.On(Anchor.Top, 3, 64), _check.On(Anchor.TopRight, 48, 24)];
            }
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
        const float Width = CrateWidth + 40;

        readonly Label _count = Lettering.Plain("", 40);

        /// <param name="explain">Shows what the reward for unlocking the daily rewards can contain. Called with the place of its picture.</param>
        public LockedPart(Action<UIRect> explain)
        {
            Gift.Object.Add(new Button { Clicked = () => explain(Gift.Rect) });
            With = [new Column { Gap = 10, Align = new(.5f, 1), Padding = new(0, 10, 0, 0) }];
            Rect.Size = new(Width, 420);
            Children = [Gift, _count, Lettering.Sentence("", 30).Localized(Locked).Centred().Sized(Width, 120)];
        }

        public Image Gift { get; } = Icons.Image(BlastData.Instance.unlockReward.ToVariant()?.icon.guid ?? "gift", 160);

        public void Show(bool isLocked)
        {
            Object.Active = isLocked;
            _count.Localized(GlobalKeys.Relative[Blast.InstanceReadonly.plays, BlastData.Instance.requiredPlays]);
        }
    }
}
