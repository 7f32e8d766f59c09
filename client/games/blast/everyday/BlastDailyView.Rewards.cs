namespace Corvane.Gui.Games;

// The daily rewards. The last one stands on the complete tower, the others on shelves beside it.
public sealed partial class BlastDailyView
{
    static readonly Lkey RandomAwardDesc = "Something useful from Avani's shelf", RubyAwardDesc = "Rubies buy decorations for the farm";

    /// <summary>Creates a reward for a number of crates, at the height at which the tower reaches it.</summary>
    Reward CreateReward(DropTable reward, int count)
    {
        float top = _tower.GetTop(count);
        return count == FullCount ? new TopReward(reward, _messageTooltip, top) : new ShelfReward(reward, _messageTooltip, top);
    }

    /// <summary>A daily reward. It has a check mark after the player has received it, and is pale while the daily rewards are locked.</summary>
    abstract class Reward : UIComponent
    {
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

    sealed class TopReward : Reward
    {
        /// <param name="towerTop">The upper edge of the complete tower, in UI units from the top of the paper.</param>
        public TopReward(DropTable reward, MessageTooltip tooltip, float towerTop) : base(reward, 150, tooltip, RubyAwardDesc)
        {
            this.Around(Tower.Middle, towerTop - 66, 150, 150);
            Children = [Picture, Check.On(Anchor.TopRight, 22, 24)];
        }
    }

    sealed class ShelfReward : Reward
    {
        /// <summary>The height of the shelf's board, and of the space above it for the picture, in UI units.</summary>
        const float BoardHeight = 24, Room = 116;

        readonly ShapeImage _board = new BlockShape(Palette.Wood, 8, 7).Drawn();

        /// <param name="boardTop">The upper edge of the board, in UI units from the top of the paper.</param>
        public ShelfReward(DropTable reward, MessageTooltip tooltip, float boardTop) : base(reward, 128, tooltip, RandomAwardDesc)
        {
            this.At(Tower.Right + 14, boardTop - Room, 210, Room + BoardHeight);
            Children = [_board.Sized(height: BoardHeight).In(Anchor.FillBottom), Picture.On(Anchor.Top, 3, 64), Check.On(Anchor.TopRight, 48, 24)];
        }

        public override void SetState(bool unlocked, bool given)
        {
            base.SetState(unlocked, given);
            _board.Color = Color.White.Fade(unlocked ? 1 : .6f);
        }
    }
}
