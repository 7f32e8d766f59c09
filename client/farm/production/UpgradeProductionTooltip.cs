using Corvane.Gui.World;

namespace Corvane.Gui.Farm;

/// <summary>A sign with an arrow above the academy. It shows that the player can upgrade a factory.</summary>
public sealed class UpgradeProductionTooltip : SignTooltip
{
    public UpgradeProductionTooltip() =>
        Children = [new Bubble(new Glyph("up", 52) { Color = Tone.Leaf.Lip }) { Padding = 14, TailLength = 24 }.OverCenter()];
}
