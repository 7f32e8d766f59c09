using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Games;

// The parts beside the tower of crates: the shelves with the daily rewards, and what is shown until these are unlocked.
public sealed partial class BlastDailyView
{
    /// <summary>A daily reward on its shelf. The last reward has no shelf, because it stands on top of the tower of crates.</summary>
    sealed class Shelf : UIComponent
    {
        /// <summary>The distance from the upper edge of this component to the shelf's board, in UI units.</summary>
        public const float BoardTop = 116;

        const float BoardHeight = 24, TopSize = 150;

        readonly Button _button = new();
        readonly UIComponent _check = Badge.Check(22);
        readonly ShapeImage? _board;

        public Shelf(DropTable reward, bool isTop)
        {
            With = [_button, new TouchArea()];
            if (isTop)
            {
                Good = Icons.Image(reward.icon.guid, TopSize);
                Rect.Size = new(TopSize);
                Children = [Good, _check.On(Anchor.TopRight, 22, 24)];
                return;
            }
            Good = Icons.Image(reward.icon.guid, 128);
            _board = new BlockShape(Palette.Wood, 8, 7).Drawn();
            Rect.Size = new(210, BoardTop + BoardHeight);
            Children = [_board.Sized(height: BoardHeight).In(Anchor.FillBottom), Good.On(Anchor.Top, 3, 64), _check.On(Anchor.TopRight, 48, 24)];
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

        public void SetActive(bool active)
        {
            Object.Active = active;
            _count.Localized(GlobalKeys.Relative[Blast.InstanceReadonly.plays, BlastData.Instance.requiredPlays]);
        }
    }
}
