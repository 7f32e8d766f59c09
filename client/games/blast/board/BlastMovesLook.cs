using Corvane.Gui;

namespace Corvane.Games;

/// <summary>A move is a cup of tea, wherever it is shown.</summary>
public sealed class BlastMovesLook : IStackLook
{
    public Sprite? GetIcon(ItemStack stack) => App.Assets.Get<Sprite>("tea");

    public LString? GetName(ItemStack stack) => null;

    public LString? GetDescription(ItemStack stack) => null;
}
