using Corvane.Gui;

namespace Corvane.Games;

/// <summary>Provides the icon for moves of the tile puzzle. Moves have no name or description.</summary>
public sealed class BlastMovesLook : IStackLook
{
    /// <summary>Returns the icon for moves from the stack's tile set, or from the first tile set if the stack names none.</summary>
    public Sprite? GetIcon(ItemStack stack) => (GameData.As<BlastTilesData>(stack.itemId) ?? GameData.All<BlastTilesData>().First()).blastMovesIcon.GetSprite();

    public LString? GetName(ItemStack stack) => null;

    public LString? GetDescription(ItemStack stack) => null;
}
