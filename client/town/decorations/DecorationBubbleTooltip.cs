using Corvane.Gui.World;
using Corvane.Kit;

namespace Corvane.Gui.Town;

/// <summary>Something new can be built here. It goes when the player has looked.</summary>
public sealed class DecorationBubbleTooltip : PinTooltip
{
    /// <param name="icon">What it is.</param>
    public DecorationBubbleTooltip(string icon) : base(icon) => Pin.Show(Pin.State.Ready, ("add", Tone.Leaf));
}
