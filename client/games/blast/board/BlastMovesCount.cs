using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>The counter for the moves that are left in a round. Additional moves fly to this counter.</summary>
public sealed class BlastMovesCount : UIComponent, IDropTarget
{
    static readonly Lkey Moves = "moves";

    static readonly Color Chalk = Color.Hex(0xFFF3D6);

    readonly Image _icon = Icons.Image(ItemStack.BlastMoves(1).GetIcon(), 132);
    readonly Label _count = Lettering.Outlined("", 84, Palette.Sign.Ink, Chalk, .15f);

    public BlastMovesCount()
    {
        With = [new ShapeImage { Shape = new TitleBoardShape(158), TakesPointers = false }];
        Rect.Size = new(286, 158);
        var word = Lettering.Outlined("", 28, Palette.Sign.Ink, Chalk).Localized(Moves).Aligned(.5f).Shrinking(22);
        this.Add(_icon.Around(76, 64), _count.Around(190, 56), word.Around(190, 118, 168, 36));
    }

    /// <summary>Shows the moves that are left. Moves that the player has just got count only when they arrive here.</summary>
    public void UpdateView()
    {
        int left = (Object.GetAbove<IBlastLevelProvider>(inactive: true)?.Level?.moves ?? 0) + FakeInventory.GetAdjustment(StackType.BlastMoves, 0);
        _count.Text = $"{Math.Max(0, left)}";
    }

    /// <summary>Updates the number, because the moves that now fly here must not be counted yet.</summary>
    public void PrepareFly(ItemStack stack) => UpdateView();

    public void EndFly(ItemStack stack)
    {
        UpdateView();
        DropSystem.GetPunchTween(_icon.Object);
    }

    public Vector2 GetFlyDestination() => _icon.Rect.ScreenAt(.5f, .5f);
}
