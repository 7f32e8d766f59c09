using Corvane.Gui.World;

namespace Corvane.Gui.Farm;

/// <summary>A sign with an arrow above the academy. It shows that the player can upgrade a factory.</summary>
public sealed class UpgradeProductionTooltip : ClickableEntityTooltip
{
    public UpgradeProductionTooltip() =>
        Children = [new Bubble(new Glyph("up", 52) { Color = Tone.Leaf.Lip }) { Padding = 14, TailLength = 24 }.OverCenter()];

    public override bool DestroyOnClose => true;

    /// <summary>False, because the sign appears automatically. It must not close a tooltip that the player may be reading.</summary>
    public override bool InfluenceOtherTips => false;
}
