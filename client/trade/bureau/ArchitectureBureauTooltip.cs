using Corvane.Gui.World;

namespace Corvane.Gui.Trade;

/// <summary>Over the bureau, while the player can pay for a plan: the rarest one that they could have.</summary>
public sealed class ArchitectureBureauTooltip() : PinTooltip("woodenCase")
{
    public void SetData(SurpriseDecorChest chest) => Pin.Icon = chest.icon.guid;
}
