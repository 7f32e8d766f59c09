using Corvane.Gui.Town;
using Corvane.Modules;
using Corvane.Trade;

namespace Corvane.Gui.Trade;

/// <summary>The signpost's board for the bureau's desk. It has a mark while the player can complete the current order.</summary>
public sealed class BureauOrderButton() : PlaceButton<BureauDeskEntityBehaviour>(Bureau, "william", Color.Hex(0xF6C15E))
{
    static readonly Lkey Bureau = "Bureau";

    /// <summary>Whether there are orders. The bureau's desk, to which the board leads, has none before the bureau itself is built.</summary>
    protected override bool IsInUse => !ArchitectureBureau.InstanceReadonly.endTime.IsNull;

    protected override bool HasNews => ArchitectureBureau.InstanceReadonly.CanComplete;
}
