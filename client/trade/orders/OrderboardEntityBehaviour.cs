using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Modules;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Trade;

/// <summary>The board with the notes of those who want something. A sign tells when one of them can be served.</summary>
public sealed class OrderboardEntityBehaviour : CityBuildingBehaviour
{
    readonly EntitySign _sign;

    public OrderboardEntityBehaviour() => _sign = new(this);

    public override void UpdateTooltips()
    {
        if (View != null)
            _sign.Show(Orderboard.InstanceReadonly.hasReadyOrder ? "letter" : null, TooltipHeight);
    }

    protected override Task OnTapBuilt() => ScreenController.Screen<OrderBoardScreen>().Show();
}
