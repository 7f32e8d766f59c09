using Corvane.Kit;
using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>Shows the remaining time of a production or construction above its entity and, if possible, a button that ends it immediately.</summary>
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

    /// <param name="entity">The entity above which the tooltip appears.</param>
    /// <param name="height">The height above the entity, in world units.</param>
    /// <param name="icon">The name of the icon beside the title.</param>
    /// <param name="name">The title, such as the name of the product.</param>
    /// <param name="progress">Returns the end and the total duration of the wait, or null if the wait is over.</param>
    /// <param name="speedup">Lets the player pay diamonds to end the waiting time. Null if the wait can't be shortened.</param>
    /// <param name="autoHide">Whether the tooltip closes when the player presses something else.</param>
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
