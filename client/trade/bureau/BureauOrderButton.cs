using Corvane.Gui.Town;
using Corvane.Trade;

namespace Corvane.Gui.Trade;

/// <summary>The board on the HUD's signpost that leads to the bureau's desk. It has a mark while the player can complete the current order.</summary>
public sealed class BureauOrderButton() : SignpostButton<BureauDeskEntityBehaviour>(Bureau, "william", Color.Hex(0xF6C15E))
{
    static readonly Lkey Bureau = "Bureau";

    /// <summary>Whether the bureau's first series of orders has started.</summary>
    protected override bool IsInUse => !ArchitectureBureau.InstanceReadonly.endTime.IsNull;

    protected override bool HasNews => ArchitectureBureau.InstanceReadonly.CanComplete;
}
