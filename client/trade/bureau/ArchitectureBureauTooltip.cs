using Corvane.Gui.World;
using Corvane.World;

namespace Corvane.Gui.Trade;

/// <summary>Over the bureau, while the player can pay for a plan: the rarest one that they could have.</summary>
public sealed class ArchitectureBureauTooltip() : PinTooltip("woodenCase")
{
    public Task Show(EntityBehaviour entity, IEnumerable<SurpriseDecorChest> chests)
    {
        Pin.Icon = chests.OrderBy(chest => chest.RarityKeys.Max()).Last().icon.guid;
        return Show(entity);
    }
}
