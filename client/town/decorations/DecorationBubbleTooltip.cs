using Corvane.Gui.World;

namespace Corvane.Gui.Town;

/// <summary>The sign of a decoration that has become available.</summary>
public sealed class DecorationBubbleTooltip : PinTooltip
{
    /// <param name="icon">The name of the decoration's picture.</param>
    public DecorationBubbleTooltip(string icon) : base(icon) => Pin.Show(Pin.State.Ready, ("add", Tone.Leaf));
}
