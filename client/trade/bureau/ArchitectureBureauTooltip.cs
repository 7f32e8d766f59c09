using Corvane.Gui.World;
using Corvane.Trade;
using Corvane.World;

namespace Corvane.Gui.Trade;

/// <summary>Over the bureau, while the player can pay for a plan: the rarest one that they could have.</summary>
public sealed class ArchitectureBureauTooltip() : PinTooltip("woodenCase")
{
    public override Task Show(EntityBehaviour entity)
    {
        Pin.Icon = ArchitectureBureauEntityBehaviour.AvailableChests.OrderBy(chest => chest.RarityKeys.Max()).Last().icon.guid;
        return base.Show(entity);
    }
}
