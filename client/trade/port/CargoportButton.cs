using Corvane.Gui.Town;
using Corvane.Modules;
using Corvane.Trade;

namespace Corvane.Gui.Trade;

/// <summary>The way to the port, marked when a ship can be loaded or has brought something.</summary>
public sealed class CargoportButton() : PlaceButton<PortEntityBehaviour>(Harbour, "eric", Color.Hex(0x8CC3EC))
{
    static readonly Lkey Harbour = "Harbour";

    protected override bool HasNews => Cargoport.InstanceReadonly.NeedAction;
}
