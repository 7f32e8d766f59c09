using Corvane.Gui.World;

namespace Corvane.Games;

/// <summary>The compass icon above an entity to which <see cref="ExpeditionSceneGoalHint"/> leads the player.</summary>
public sealed class ExpeditionHintTooltip : EntityTooltip
{
    readonly Pin _pin = new("trailCompass", 50) { Rect = { Anchor = Anchor.Center with { Pivot = new(.5f, 0) } } };

    public ExpeditionHintTooltip()
    {
        _pin.Show(Pin.State.Ready);
        _pin.Bob();
        Children = [_pin];
    }

    public override bool InfluenceOtherTips => false;
}
