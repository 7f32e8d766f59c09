namespace Corvane.Gui.Farm;

/// <summary>Animations of items in the panel of a factory or a mill.</summary>
static class FactoryMotions
{
    /// <summary>Drops the ingredients of a recipe into a box, one after the other. At the end, the box pulsates.</summary>
    /// <param name="layer">The parent of the falling ingredients, in the middle of the box.</param>
    /// <returns>False if the layer was cleared in the meantime, so that the box may already show another recipe.</returns>
    public static async Task<bool> Fill(UIComponent box, UIComponent layer, RecipeData recipe)
    {
        foreach (var stack in recipe.cost)
        {
            // If the panel has closed, the remaining ingredients aren't shown. The box still counts as filled, because it contains the recipe.
            if (!box.IsRunning)
                return true;
            var ingredient = Icons.Image(stack.GetIcon(), 84);
            layer.Object.AddChild(ingredient);
            var fall = ingredient.Animate(from: 220, to: 0, seconds: .22f, height => ingredient.Rect.Shift = new(0, height), Ease.InQuad).InRealTime();
            bool hasLanded = await fall.Ended;
            if (!hasLanded)
                return false;
            ingredient.DestroyObject();
        }
        if (!box.IsDestroyed)
            box.Pulse();
        return true;
    }

    /// <summary>Moves a finished product in an arc from the machine to its slot on the shelf.</summary>
    /// <returns>False if the product's picture was destroyed on the way.</returns>
    public static async Task<bool> FlyToShelf(UIComponent layer, string icon, UIComponent from, UIComponent to, float height = 150)
    {
        var product = Icons.Image(icon, 108);
        layer.Object.AddChild(product);
        var start = from.Rect.WorldAt(.5f, .5f);
        bool hasArrived = await product.Animate(0, 1, .7f, progress =>
        {
            if (to.IsDestroyed)
                return;
            product.Object.WorldPosition = Vector3.Lerp(start, to.Rect.WorldAt(.5f, .5f), progress);
            product.Rect.Position += new Vector2(0, height * (1 - MathF.Pow(2 * progress - 1, 2)));
        }, Ease.InOutQuad).InRealTime().Ended;
        product.DestroyObject();
        return hasArrived;
    }
}
