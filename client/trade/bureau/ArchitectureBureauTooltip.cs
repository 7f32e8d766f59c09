using Corvane.Gui.World;

namespace Corvane.Gui.Trade;

/// <summary>The sign of the bureau while the player can buy a chest. Shows the chest with the rarest decorations.</summary>
public sealed class ArchitectureBureauTooltip() : PinTooltip("woodenCase")
{
    public void SetData(SurpriseDecorChest chest) => Pin.Icon = chest.icon.guid;
}
