using Corvane.Gui.World;
using Corvane.Kit;

namespace Corvane.Games;

/// <summary>Here is what the player looks for. It stays until they have been led elsewhere.</summary>
public sealed class ExpeditionHintTooltip : EntityTooltip
{
    readonly Pin _pin = new("goldCompass", 50) { Rect = { Anchor = Anchor.Center with { Pivot = new(.5f, 0) } } };

    public ExpeditionHintTooltip()
    {
        _pin.Show(Pin.State.None);
        _pin.Bob();
        Children = [_pin];
    }

    public override bool InfluenceOtherTips => false;
}
