using Corvane.Gui.Spending;

namespace Corvane.Gui.Farm;

/// <summary>The card of the chosen recipe in a factory's panel: its name, its experience points, its ingredients, and the button that starts it.</summary>
sealed class FactoryRecipeCard : UIComponent
{
    readonly Label _name = Lettering.Plain("", 34).LeftAligned(smallest: 25, spacing: 1), _experience = Lettering.Plain("", 30);
    readonly Row _worth = new() { Gap = 4, Align = new(1, .5f) };
    readonly Row _needs = new() { Gap = 18, Align = new(.5f) };
    readonly BlockButton _makeButton;

    public FactoryRecipeCard(BlockButton makeButton)
    {
        _makeButton = makeButton;
        // The name gets the width that remains beside the experience points.
        _name.Sized(0, 58).Rect.Grow = 1;
        _worth.Add(Icons.Inline("exp", 54), _experience);
        With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 26 } }];
        Children =
        [
            new Row { Gap = 20, Align = new(0, .5f), Children = [_name, _worth] }.In(Anchor.FillTop, new(26, 8, 22, 0)),
            _needs.Sized(height: 112).In(Anchor.FillTop, new(0, 70, 0, 0)),
            makeButton.Sized(height: 80).In(Anchor.FillBottom, 22)
        ];
    }

    public void Show(RecipeData recipe)
    {
        // Recipes of factories have a single reward: the product.
        _name.Localized(recipe.rewards[0].item!.caption);
        _experience.Text = $"+{recipe.rewards.Sum(stack => stack.item?.expCount ?? 0)}";
        _worth.Object.Active = !Inventory.InstanceReadonly.MaxLevelReached;
        _makeButton.SetToneFor(recipe.cost);
        _needs.Object.DestroyChildren();
        foreach (var stack in recipe.cost)
            _needs.Object.AddChild(new NeedItemStackFull(112)).SetData(stack);
    }
}
