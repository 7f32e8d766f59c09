using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>A sign with an icon that stays above its entity until it is closed. It doesn't close other tooltips.</summary>
public abstract class PinTooltip : SignTooltip
{
    protected PinTooltip(string icon)
    {
        Pin = new(icon, 50) { Clicked = () => entityBehaviour.Alive()?.Tap(), Rect = { Anchor = Anchor.Center with { Pivot = new(.5f, 0) } } };
        Children = [Pin];
    }

    protected Pin Pin { get; }

    public override Task Show(EntityBehaviour entity)
    {
        Pin.Bob();
        return base.Show(entity);
    }
}
