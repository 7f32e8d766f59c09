using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>Shows the remaining time of a production or construction above its entity and, if possible, a button that ends it immediately.</summary>
public sealed class SpeedupTooltip : EntityTooltip
{
    SpeedupTooltip(SpeedupBubble content, bool autoHide)
    {
        (AutoHide, Button) = (autoHide, content.Button);
        Children = [content];
    }

    /// <inheritdoc cref="SpeedupBubble.Button"/>
    public BlockButton Button { get; }

    public override bool AutoHide { get; }

    public override bool DestroyOnClose => true;

    /// <summary>Opens the tooltip at a height above an entity, in world units. <see cref="SpeedupBubble"/> explains the other parameters.</summary>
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
