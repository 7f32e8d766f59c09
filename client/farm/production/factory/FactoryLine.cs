namespace Corvane.Gui.Farm;

/// <summary>The production line of a factory: the recipe in the machine, those in the queue beside it, and the finished products on the shelf.</summary>
sealed class FactoryLine : UIComponent
{
    public FactoryLine(FactoryScreen screen, Action refresh)
    {
        Queue = new(buySlot: (slot, price) => screen.BuyTooltip.Show(slot, screen.Entity.Recipes!, price));
        Shelf = new(screen, sent: refresh);
        Machine = new() { Shelf = Shelf };
        With = [new Column { Gap = 14 }];
        Children = [new Row { Gap = 16, Children = [Machine.Sized(330, 150), Queue] }, Shelf, Shelf.Flights];
    }

    public FactoryMachine Machine { get; }
    public FactoryQueue Queue { get; }
    public FactoryShelf Shelf { get; }

    public void Show(RecipeHostFactory factory, bool skipAnimations)
    {
        var state = factory.SnapState();
        // The first slot of the queue is the machine. If it is free, its entry can be null or have no recipe.
        var inMachine = state.queue[0] is { recipeData: not null } entry ? entry : null;
        var nextSlotPrice = state.canUpgrade ? factory.NextSlotInfo?.cost : null;
        Queue.SetData(state.queue.Skip(1), inMachine, nextSlotPrice, skipAnimations);
        Shelf.Refresh(state.readyBuffer);
        // Comes last, because the machine moves a finished product to its slot on the shelf.
        Machine.SetData(inMachine, factory.IsFullStorage, skipAnimations);
    }
}
