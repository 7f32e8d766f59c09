namespace Corvane.Gui.Games;

// The tower of crates, and what replaces it until the daily rewards are unlocked.
public sealed partial class BlastDailyView
{
    /// <summary>The tower has a crate for each round that the player has won today, and outlines for those that can still be won.</summary>
    /// <remarks>Crates are numbered from 1, from the bottom up. The component covers the whole paper, so its coordinates are those of the paper.</remarks>
    /// <param name="fullCount">The number of crates on the complete tower.</param>
    sealed class Tower(int fullCount) : UIComponent
    {
        /// <summary>The width of the crates, and the edges and the middle of the tower, in UI units from the left.</summary>
        public const float CrateWidth = 190, Left = 76, Right = Left + CrateWidth, Middle = Left + CrateWidth / 2;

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

    /// <summary>Replaces the tower until the daily rewards are unlocked. Shows the reward for unlocking them, and counts the rounds until then.</summary>
    sealed class LockedPart : UIComponent
    {
        const float Width = Tower.CrateWidth + 40;

        readonly Label _count = Lettering.Plain("", 40);

        public LockedPart(AwardsTooltip tooltip)
        {
            Gift.Object.Add(new Button { Clicked = () => tooltip.Show(Gift.Rect, BlastData.Instance.unlockReward.ToVariant()?.PossibleReward ?? []) });
            this.At(Tower.Middle - Width / 2, 290, Width, 420);
            var text = Lettering.Sentence("", 30).Localized(Locked).Centred().Sized(Width, 120);
            Children = [Gift.On(Anchor.Top, y: 90), _count.On(Anchor.Top, y: 210), text.On(Anchor.Top, y: 300)];
        }

        public Image Gift { get; } = Icons.Image(BlastData.Instance.unlockReward.ToVariant()?.icon.guid ?? "gift", 160);

        public void Show(bool isLocked)
        {
            Object.Active = isLocked;
            _count.Localized(GlobalKeys.Relative[Blast.InstanceReadonly.plays, BlastData.Instance.requiredPlays]);
        }
    }
}
