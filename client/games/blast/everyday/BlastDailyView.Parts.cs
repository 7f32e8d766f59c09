namespace Corvane.Gui.Games;

// The parts of the view: the tower of crates, the daily rewards around it, and what replaces the tower until the rewards are unlocked.
public sealed partial class BlastDailyView
{
    /// <summary>The tower has a crate for each round that the player has won today, and outlines for those that can still be won.</summary>
    /// <remarks>Crates are numbered from 1, from the bottom up. The component covers the whole paper, so its coordinates are those of the paper.</remarks>
    /// <param name="fullCount">The number of crates on the complete tower.</param>
    sealed class Tower(int fullCount) : UIComponent
    {
        /// <summary>The left edge of the crates, and their width, in UI units.</summary>
        public const float Left = 76, CrateWidth = 190;

        /// <summary>The upper edge of the lowest crate, and how far a new crate falls onto the tower, in UI units.</summary>
        const float LowestCrate = 722, Fall = 260;

        /// <summary>The height of a crate on a tower of up to eight crates. If there are more, they share the height of eight.</summary>
        const float TallestCrate = 76;

        /// <summary>How far each crate is shifted to the right, so that the tower isn't quite straight. Repeats after the last value.</summary>
        static readonly float[] Shifts = [0, 8, -4, 4, -8];

        readonly float _crateHeight = MathF.Min(TallestCrate, 8 * TallestCrate / fullCount);

        /// <summary>Returns the upper edge of a crate, in UI units from the top.</summary>
        public float GetTop(int number) => LowestCrate - (number - 1) * _crateHeight;

        public void Show(int count)
        {
            Object.DestroyChildren();
            // From the top down, so that lower crates are drawn in front of higher ones.
            for (int number = fullCount; number > 0; number--)
                this.Add(number <= count ? NewCrate(number) : NewGap(number));
        }

        /// <summary>Lets a crate fall from above to its place.</summary>
        public Task Drop(int number)
        {
            // The first child is the top of the tower.
            var crate = Children[fullCount - number].Get<ShapeImage>()!;
            return crate.Animate(Fall, 0, .3f, y => crate.Rect.Shift = new(0, y), Ease.OutBounce).InRealTime().Ended;
        }

        ShapeImage NewCrate(int number) => new CrateFrontShape().Drawn()
            .At(Left + Shifts[(number - 1) % Shifts.Length], GetTop(number), CrateWidth, _crateHeight);

        ShapeImage NewGap(int number) => (new PlateShape(Palette.Butter, 14) { Line = (Palette.Crust, 4), IsDashed = true }).Drawn()
            .At(Left, GetTop(number) + 4, CrateWidth, _crateHeight - 8);
    }

    /// <summary>A daily reward. It has a check mark after the player has received it, and is pale while the daily rewards are locked.</summary>
    abstract class Reward : UIComponent
    {
        /// <param name="tooltip">Shows the description after a click on the reward.</param>
        protected Reward(DropTable reward, float size, MessageTooltip tooltip, LString description)
        {
            Picture = Icons.Image(reward.icon.guid, size);
            With = [new Button { Clicked = () => tooltip.Show(Picture.Rect, description) }, new TouchArea()];
        }

        public Image Picture { get; }

        protected UIComponent Check { get; } = Badge.Check(22);

        public virtual void SetState(bool unlocked, bool given)
        {
            Check.Object.Active = unlocked && given;
            Picture.Color = Color.White.Fade(unlocked ? 1 : .45f);
        }
    }

    /// <summary>The last daily reward. It stands on top of the tower.</summary>
    sealed class TopReward : Reward
    {
        /// <summary>The distance from the top of the tower up to the middle of the reward, in UI units.</summary>
        public const float Rise = 66;

        public TopReward(DropTable reward, MessageTooltip tooltip) : base(reward, 150, tooltip, RubyAwardDesc)
        {
            Rect.Size = Picture.Rect.Size;
            Children = [Picture, Check.On(Anchor.TopRight, 22, 24)];
        }
    }

    /// <summary>A daily reward on a shelf beside the tower.</summary>
    sealed class ShelfReward : Reward
    {
        /// <summary>The distance from the upper edge of this component to the shelf's board, in UI units.</summary>
        public const float BoardTop = 116;

        const float BoardHeight = 24;

        readonly ShapeImage _board = new BlockShape(Palette.Wood, 8, 7).Drawn();

        public ShelfReward(DropTable reward, MessageTooltip tooltip) : base(reward, 128, tooltip, RandomAwardDesc)
        {
            Rect.Size = new(210, BoardTop + BoardHeight);
            Children = [_board.Sized(height: BoardHeight).In(Anchor.FillBottom), Picture.On(Anchor.Top, 3, 64), Check.On(Anchor.TopRight, 48, 24)];
        }

        public override void SetState(bool unlocked, bool given)
        {
            base.SetState(unlocked, given);
            _board.Color = Color.White.Fade(unlocked ? 1 : .6f);
        }
    }

    /// <summary>Replaces the tower until the daily rewards are unlocked. Shows the reward for unlocking them, and counts the rounds until then.</summary>
    sealed class LockedPart : UIComponent
    {
        const float Width = Tower.CrateWidth + 40;

        readonly Label _count = Lettering.Plain("", 40);

        /// <param name="tooltip">Shows what the reward can contain, after a click on it.</param>
        public LockedPart(AwardsTooltip tooltip)
        {
            Gift.Object.Add(new Button { Clicked = () => tooltip.Show(Gift.Rect, BlastData.Instance.unlockReward.ToVariant()?.PossibleReward ?? []) });
            With = [new Column { Gap = 10, Align = new(.5f, 1), Padding = new(0, 10, 0, 0) }];
            Rect.Size = new(Width, 420);
            Children = [Gift, _count, Lettering.Sentence("", 30).Localized(Locked).Centred().Sized(Width, 120)];
        }

        /// <summary>The picture of the reward for unlocking the daily rewards.</summary>
        public Image Gift { get; } = Icons.Image(BlastData.Instance.unlockReward.ToVariant()?.icon.guid ?? "gift", 160);

        public void Show(bool isLocked)
        {
            Object.Active = isLocked;
            _count.Localized(GlobalKeys.Relative[Blast.InstanceReadonly.plays, BlastData.Instance.requiredPlays]);
        }
    }
}
