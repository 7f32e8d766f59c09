using Corvane.Kit;
using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>Over something in the world that takes time: how long it still takes, and the button that ends the wait.</summary>
public sealed class SpeedupTooltip : EntityTooltip
{
    readonly bool _autoHide;

    SpeedupTooltip(SpeedupBubble content, bool autoHide)
    {
        (_autoHide, Button) = (autoHide, content.Button);
        Children = [content];
    }

    /// <inheritdoc cref="SpeedupBubble.Button"/>
    public BlockButton Button { get; }

    public override bool AutoHide => _autoHide;

    public override bool DestroyOnClose => true;

    /// <param name="entity">What it stands over.</param>
    /// <param name="height">How high above its place.</param>
    /// <param name="icon">The picture of what is being made.</param>
    /// <param name="name">What is being made.</param>
    /// <param name="progress">When it ends and how long it takes in all; null when it is done.</param>
    /// <param name="speedup">Ends it for cash; null when it can't be ended.</param>
    /// <param name="autoHide">It goes when something else is pressed.</param>
    public static SpeedupTooltip Show(
        EntityBehaviour entity, float height, string icon, LString name, Func<(Timestamp, Duration)?> progress, ISpeedable? speedup, bool autoHide = true)
    {
        SpeedupTooltip? tooltip = null;
        var content = new SpeedupBubble(icon, name, progress, speedup) { Ended = () => tooltip?.Close() };
        tooltip = new SpeedupTooltip(content, autoHide);
        entity.ui.AddUI(tooltip, height, content.Bubble);
        tooltip.Show(entity).Forget();
        tooltip.Pop();
        return tooltip;
    }
}
