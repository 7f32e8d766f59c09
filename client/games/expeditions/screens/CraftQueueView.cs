using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>The queue of a workshop: a water channel with slots from right to left. A hand below the first free slot shows where to drag the recipe.</summary>
sealed class CraftQueueView : UIComponent
{
    readonly ShapeImage _channel = new StreamShape().Drawn();
    readonly SimpleList<CraftSlotView, CraftSlotView.Data> _slots;
    readonly Row _hand = new() { Gap = 6, Align = new(0, .5f), Padding = new(8, 0, 0, 0) };

    public CraftQueueView(ExpeditionFactoryScreen screen, LString handText)
    {
        _slots = new(() => new CraftSlotView(screen.TryCollectItems, screen.TrySpeedup)) { container = new Row { Reversed = true, Align = new(1) } };
        var label = Lettering.Plain("", 30).Localized(handText).LeftAligned(smallest: 22);
        _hand.Add(Icons.Image("handUp", 92), label.Sized(CraftSlotView.Width - 124, 80));
        Rect.Size = new(4 * CraftSlotView.Width, CraftSlotView.Height);
        Children =
        [
            _channel.Sized(height: 216).In(Anchor.FillTop),
            _slots.container.In(Anchor.Fill),
            _hand.Sized(CraftSlotView.Width, 88).In(Anchor.BottomRight)
        ];
    }

    public IEnumerable<CraftSlotView> Slots => _slots.Elements;

    /// <summary>Whether another product can be started, because a slot is free.</summary>
    public bool CanStart { get; private set; }

    /// <summary>The area into which the player drags the recipe.</summary>
    public UIRect DropZone => _channel.Rect;

    public void Show(ENodeNeedResourcesBehaviour node)
    {
        CraftSlotView.Data[] slots = [.. GetSlots(node)];
        _slots.SetData(slots);
        int used = slots.Count(slot => slot.State != CraftSlotView.State.Free);
        CanStart = used < slots.Length;
        _hand.Object.Active = CanStart;
        _hand.Rect.Margins = new(0, 0, used * CraftSlotView.Width, 0);
    }

    /// <summary>Returns the slots from right to left: finished products, the current one, waiting ones and free slots.</summary>
    static IEnumerable<CraftSlotView.Data> GetSlots(ENodeNeedResourcesBehaviour node)
    {
        var product = node.GetRewardsStack();
        CraftSlotView.Data waiting = new(product), free = default;
        int ready = node.GetReadySlotsCount(), paid = node.Progress?.PaidSteps ?? 0;
        // All finished products are shown in one slot, but each of them still occupies its place in the queue.
        if (ready > 0)
            yield return new(product, Ready: ready);
        if (paid > ready)
            yield return new(product, node.NextFinish, node.CurrentStep.duration);
        for (int place = Math.Min(ready + 1, paid); place < node.ShowSlotsCount; place++)
            yield return place < paid ? waiting : free;
    }
}
