namespace Corvane.Gui.Farm;

/// <summary>The queue of a factory: the slots beside its machine, in one or two rows.</summary>
sealed class FactoryQueue : UIComponent
{
    /// <summary>The maximum number of slots in a single row. Longer queues have two rows, so that their slots are only half as high.</summary>
    const int SingleRow = 2;

    /// <summary>The size of the queue, and the gap between its slots, in UI units.</summary>
    static readonly Vector2 WholeSize = new(232, 150), Gap = new(8, 6);

    readonly SimpleList<FactoryQueueItemView, FactoryQueueItemView.Data> _slots;
    readonly Action<UIRect, ItemStack[]> _buySlot;

    /// <param name="buySlot">Called with the slot that is for sale, and its price, when the player clicks the slot.</param>
    public FactoryQueue(Action<UIRect, ItemStack[]> buySlot)
    {
        _buySlot = buySlot;
        _slots = new(() => new FactoryQueueItemView()) { container = this };
        Rect.Size = WholeSize;
    }

    public IEnumerable<FactoryQueueItemView> Slots => _slots.Elements;
    public FactoryQueueItemView GetSlot(int index) => _slots.GetElement(index);

    /// <summary>Shows the player's slots and, behind them, one that is for sale.</summary>
    /// <param name="waiting">The recipes in the slots. Free slots are null.</param>
    /// <param name="machineRecipe">The recipe in the machine, or null. When it changes, the waiting recipes move up.</param>
    /// <param name="nextPrice">The price of another slot, or null if none is for sale.</param>
    public void SetData(IEnumerable<IdRecipeData?> waiting, IdRecipeData? machineRecipe, ItemStack[]? nextPrice, bool skipAnimations)
    {
        List<FactoryQueueItemView.Data> slots = [.. waiting.Select(recipe => new FactoryQueueItemView.Data(recipe, machineRecipe, skipAnimations))];
        if (nextPrice != null)
        {
            var offer = new FactoryQueueItemView.Offer(nextPrice[0], () => _buySlot(Slots.Last().Rect, nextPrice), IsFlat: slots.Count >= SingleRow);
            slots.Add(new(Recipe: null, MachineRecipe: null, skipAnimations, offer));
        }
        _slots.SetData(slots);
        Arrange(slots.Count, hasOffer: nextPrice != null);
    }

    /// <summary>Positions the slots. The one that is for sale fills the rest of its row, because its price needs space.</summary>
    void Arrange(int count, bool hasOffer)
    {
        int rows = count > SingleRow ? 2 : 1;
        // In two rows, the offer needs at least two cells. With four other slots, for example, there are three columns, and the offer fills two of them.
        int cells = hasOffer ? count + 1 : count;
        int columns = rows == 1 ? SingleRow : (cells + 1) / 2;
        var step = (WholeSize + Gap) / new Vector2(columns, rows);
        for (int i = 0; i < count; i++)
        {
            var (row, column) = Math.DivRem(i, columns);
            int width = hasOffer && i == count - 1 ? columns - column : 1;
            var slot = GetSlot(i).Rect;
            slot.Anchor = Anchor.TopLeft;
            slot.Position = step * new Vector2(column, -row);
            slot.Size = step * new Vector2(width, 1) - Gap;
        }
    }
}
