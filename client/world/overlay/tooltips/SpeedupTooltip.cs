using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>Shows the remaining time of a production or construction above its entity and, if possible, a button that ends it immediately.</summary>
public sealed class SpeedupTooltip : EntityTooltip
{
    readonly SpeedupBubble _content;

    SpeedupTooltip(string icon, LString name, Func<(Timestamp, Duration)?> progress, ISpeedable? speedup, bool autoHide)
    {
        AutoHide = autoHide;
        _content = new(icon, name, progress, speedup) { Ended = Close };
        Children = [_content];
    }

    public BlockButton Button => _content.Button;

    public override bool AutoHide { get; }
    public override bool DestroyOnClose => true;

    /// <summary>Opens the tooltip at a height above the <see cref="WorldUIHolder.CenterOffset"/>. <see cref="SpeedupBubble"/> explains the content.</summary>
    public static SpeedupTooltip Show(
        EntityBehaviour entity, float height, string icon, LString name, Func<(Timestamp, Duration)?> progress, ISpeedable? speedup, bool autoHide = true)
    {
        var tooltip = new SpeedupTooltip(icon, name, progress, speedup, autoHide);
        entity.ui.AddUI(tooltip, height, tooltip._content.Bubble);
        tooltip.Show(entity).Forget();
        tooltip.Pop();
        return tooltip;
    }
}
