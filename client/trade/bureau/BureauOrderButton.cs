using Corvane.Gui.Town;
using Corvane.Modules;
using Corvane.Trade;

namespace Corvane.Gui.Trade;

/// <summary>The signpost button for the bureau's desk. It has a mark while the player can complete the current order.</summary>
public sealed class BureauOrderButton() : SignpostButton<BureauDeskEntityBehaviour>(Bureau, "william", Color.Hex(0xF6C15E))
{
    static readonly Lkey Bureau = "Bureau";

    /// <summary>False until the bureau is built, because its desk has no orders before that.</summary>
    protected override bool IsInUse => !ArchitectureBureau.InstanceReadonly.endTime.IsNull;

    protected override bool HasNews => ArchitectureBureau.InstanceReadonly.CanComplete;
}
