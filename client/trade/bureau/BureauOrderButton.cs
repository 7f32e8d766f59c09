using Corvane.Gui.Town;
using Corvane.Modules;
using Corvane.Trade;

namespace Corvane.Gui.Trade;

/// <summary>The way to the bureau's order, marked when it can be served.</summary>
public sealed class BureauOrderButton() : PlaceButton<BureauDeskEntityBehaviour>(Bureau, "william", Color.Hex(0xF6C15E))
{
    static readonly Lkey Bureau = "Bureau";

    /// <summary>The desk stands before the bureau does.</summary>
    protected override bool IsAtWork => !ArchitectureBureau.InstanceReadonly.endTime.IsNull;

    protected override bool HasNews => ArchitectureBureau.InstanceReadonly.CanComplete;
}
