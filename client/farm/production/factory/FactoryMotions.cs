namespace Corvane.Gui.Farm;

/// <summary>Animations of items in the panel of a factory or a mill.</summary>
static class FactoryMotions
{
    /// <summary>Drops the ingredients of a recipe into a box, one after the other.</summary>
    /// <param name="box">The box, which pulsates at the end.</param>
    /// <param name="layer">The parent of the falling ingredients, in the middle of the box.</param>
    /// <returns>False if the picture of an ingredient was destroyed on the way.</returns>
    public static async Task<bool> Fill(UIComponent box, UIComponent layer, RecipeData recipe)
    {
        foreach (var stack in recipe.cost)
        {
            if (!box.IsRunning)
                return true;
            var thing = Icons.Image(stack.GetIcon(), 84);
            layer.Object.AddChild(thing);
            if (!await thing.Animate(220, 0, .22f, y => thing.Rect.Shift = new(0, y), Ease.InQuad).InRealTime().Ended)
                return false;
            thing.DestroyObject();
        }
        if (!box.IsDestroyed)
            box.Pulse();
        return true;
    }

    /// <summary>Moves a finished product in an arc from the machine to its slot on the shelf.</summary>
    /// <returns>False if the product's picture was destroyed on the way.</returns>
    public static async Task<bool> FlyToShelf(UIComponent layer, string icon, UIComponent from, UIComponent to, float height = 150)
    {
        var good = Icons.Image(icon, 108);
        layer.Object.AddChild(good);
        var start = from.Rect.WorldAt(.5f, .5f);
        bool hasArrived = await good.Animate(0, 1, .7f, progress =>
        {
            if (to.IsDestroyed)
                return;
            good.Object.WorldPosition = Vector3.Lerp(start, to.Rect.WorldAt(.5f, .5f), progress);
            good.Rect.Position += new Vector2(0, height * (1 - MathF.Pow(2 * progress - 1, 2)));
        }, Ease.InOutQuad).InRealTime().Ended;
        good.DestroyObject();
        return hasArrived;
    }
}
