using Corvane.Gui;

namespace Corvane.Games;

/// <summary>A move looks the same wherever it is shown.</summary>
public sealed class BlastMovesLook : IStackLook
{
    /// <summary>Who speaks of moves in general means those of the usual boards.</summary>
    public Sprite? GetIcon(ItemStack stack) => (GameData.As<BlastTilesData>(stack.itemId) ?? GameData.All<BlastTilesData>().First()).blastMovesIcon.GetSprite();

    public LString? GetName(ItemStack stack) => null;

    public LString? GetDescription(ItemStack stack) => null;
}
