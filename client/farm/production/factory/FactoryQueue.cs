namespace Corvane.Gui.Farm;

/// <summary>The queue of a factory: the slots beside its machine, in one or two rows.</summary>
sealed class FactoryQueue : UIComponent
{
    /// <summary>The maximum number of slots in a single row. Longer queues have two rows, so that their slots are only half as high.</summary>
    public const int SingleRow = 2;

    /// <summary>The size of the queue, and the gap between its slots, in UI units.</summary>
    static readonly Vector2 WholeSize = new(232, 150), Gap = new(8, 6);

    readonly SimpleList<FactoryQueueItemView, FactoryQueueItemView.Data> _slots;

    public FactoryQueue()
    {
        _slots = new(() => new FactoryQueueItemView()) { container = this };
        Rect.Size = WholeSize;
    }

    public IEnumerable<FactoryQueueItemView> Slots => _slots.Elements;

    public FactoryQueueItemView GetSlot(int index) => _slots.GetElement(index);

    /// <summary>Shows the slots. Only the last one can be for sale. It fills the rest of its row, because its price needs space.</summary>
    public void SetData(FactoryQueueItemView.Data[] slots)
    {
        _slots.SetData(slots);
        int rows = slots.Length > SingleRow ? 2 : 1;
        // In a low slot, the price is beside the plus sign, so it needs the width of at least two slots.
        int cells = slots is [.., { Offer: not null }] ? slots.Length + 1 : slots.Length;
        int columns = rows == 1 ? SingleRow : (cells + 1) / 2;
        var step = (WholeSize + Gap) / new Vector2(columns, rows);
        for (int i = 0; i < slots.Length; i++)
        {
            var (row, column) = Math.DivRem(i, columns);
            int width = slots[i].Offer == null ? 1 : columns - column;
            var slot = GetSlot(i).Rect;
            slot.Anchor = Anchor.TopLeft;
            slot.Position = step * new Vector2(column, -row);
            slot.Size = step * new Vector2(width, 1) - Gap;
        }
    }
}
