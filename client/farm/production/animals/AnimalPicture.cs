using Corvane.Farm;

namespace Corvane.Gui.Farm;

/// <summary>Shows an animal of a pen on a screen. It moves, and has its own bowl with feed.</summary>
sealed class AnimalPicture : UIPrefabView
{
    AnimalsEntityBehaviour? _pen;
    AnimalSlotView? _animal;

    /// <summary>Shows the animal in a slot of a pen, and returns it. A picture always shows the same slot, so only another pen replaces the animal.</summary>
    public AnimalSlotView Show(AnimalsEntityBehaviour pen, RecipeHostAnimals host, int slot)
    {
        if (_animal != null && pen == _pen)
            return _animal;
        var animal = _animal = new AnimalSlotView(pen.Kind.Animals);
        _pen = pen;
        Set(Load, callback: _ => animal.UpdateState());
        return animal;

        async Task<SceneObject> Load()
        {
            await animal.SetData(host, slot);
            // Hides the feed until the picture has its size. Otherwise, the animal would be smaller than the others.
            animal.SetRecipeState(null);
            return animal;
        }
    }
}
