using Corvane.Gui.World;
using Corvane.Kit;

namespace Corvane.Gui.Farm;

/// <summary>Over a building whose production can be made better.</summary>
public sealed class UpgradeProductionTooltip : ClickableEntityTooltip
{
    public UpgradeProductionTooltip() => Children = [new Bubble(new Glyph("up", 52) { Color = Tone.Leaf.Lip }) { Padding = 14, TailLength = 24, Rect = { Anchor = Anchor.Center with { Pivot = new(.5f, 0) }, Position = new(0, 24) } }];

    public override bool DestroyOnClose => true;

    /// <summary>It comes by itself, while the player may be reading something else.</summary>
    public override bool InfluenceOtherTips => false;
}
