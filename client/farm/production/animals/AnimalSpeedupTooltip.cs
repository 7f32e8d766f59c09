using Corvane.Gui.World;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>Shows the time until an animal's product is ready, with a button that ends the wait. Closes when the player presses something else.</summary>
public sealed class AnimalSpeedupTooltip : UIComponent, ISelectable
{
    readonly SpeedupBubble _content;

    AnimalSpeedupTooltip(RecipeData recipe, Func<(Timestamp, Duration)?> progress, ISpeedable speedup)
    {
        _content = new SpeedupBubble(recipe.rewards[0].GetIcon(), recipe.rewards[0].GetName(), progress, speedup) { Ended = () => this.DestroyObject() };
        Rect.Anchor = Anchor.Top with { Pivot = new(.5f, 0) };
        Rect.Size = default;
        Children = [_content];
    }

    /// <summary>The button that finishes the product immediately. The player pays with diamonds.</summary>
    public BlockButton Button => _content.Button;

    public static AnimalSpeedupTooltip Show(UIComponent animal, RecipeData recipe, Func<(Timestamp, Duration)?> progress, ISpeedable speedup)
    {
        var tooltip = animal.Object.AddChild(new AnimalSpeedupTooltip(recipe, progress, speedup));
        tooltip.Pop();
        App.Pointers.Selected = tooltip.Object;
        return tooltip;
    }

    void ISelectable.OnSelected(bool selected)
    {
        if (!selected)
            Object.Destroy();
    }
}
