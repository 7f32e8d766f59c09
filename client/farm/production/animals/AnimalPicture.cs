using Corvane.Farm;

namespace Corvane.Gui.Farm;

/// <summary>Shows an animal of a pen on a screen. It moves, and has its own bowl with feed.</summary>
sealed class AnimalPicture : UIPrefabView
{
    /// <summary>The animal that is shown, or still loading. Null at first.</summary>
    (AnimalsEntityBehaviour Pen, int Slot, AnimalSlotView View)? _shown;

    /// <summary>Shows the animal in a slot of a pen, and returns it. Keeps the animal if it is already shown.</summary>
    public AnimalSlotView Show(AnimalsEntityBehaviour pen, RecipeHostAnimals host, int slot)
    {
        if (_shown is { } shown && shown.Pen == pen && shown.Slot == slot)
            return shown.View;
        var animal = new AnimalSlotView(pen.Kind.Animals);
        _shown = (pen, slot, animal);
        // The animal shows its real state as soon as the picture has measured it.
        Set(() => LoadWithoutFeed(animal, host, slot), callback: _ => animal.UpdateState());
        return animal;
    }

    /// <summary>Loads an animal without its feed. The picture measures it next, and with feed, the animal would be smaller than the others.</summary>
    static async Task<SceneObject> LoadWithoutFeed(AnimalSlotView animal, RecipeHostAnimals host, int slot)
    {
        await animal.SetData(host, slot);
        animal.SetRecipeState(null);
        return animal;
    }
}
