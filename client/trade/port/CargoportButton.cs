using Corvane.Gui.Town;
using Corvane.Trade;

namespace Corvane.Gui.Trade;

/// <summary>The board on the HUD's signpost that leads to the port. It has a mark while a ship can be loaded or unloaded.</summary>
public sealed class CargoportButton() : SignpostButton<PortEntityBehaviour>(Harbour, "eric", Color.Hex(0x8CC3EC))
{
    static readonly Lkey Harbour = "Harbour";

    protected override bool HasNews => Cargoport.InstanceReadonly.NeedAction;
}
