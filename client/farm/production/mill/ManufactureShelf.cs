using Corvane.Events;

namespace Corvane.Gui.Farm;

/// <summary>The shelf of a feed mill. New sacks of feed fly to it, and the player takes them with a click or by dragging over them.</summary>
sealed class ManufactureShelf : UIComponent
{
    public const float Width = 546;

    /// <summary>The time between the starts of two sacks that are finished together, in seconds.</summary>
    const float FlightInterval = .15f;

    readonly ManufactureScreen _screen;
    readonly TakenGoods _itemsToCollect;

    /// <summary>The slots whose feed is still in the mill or flying to the shelf.</summary>
    readonly HashSet<int> _arriving = [];

    /// <summary>The slots that contained feed at the last refresh. Null if the panel has just opened, so that no feed counts as new.</summary>
    int[]? _filled;

    /// <summary>The number of times that the panel has opened. Flights from an earlier time end, because the shelf may now belong to the other mill.</summary>
    int _openings;

    public ManufactureShelf(ManufactureScreen screen, TakenGoods itemsToCollect, UIComponent caption)
    {
        _screen = screen;
        _itemsToCollect = itemsToCollect;
        Slots = new(() => new ManufactureReadyItemView { Clicked = TakeClicked }) { container = new Row { Align = new(.5f, 0) } };
        With = [new ShapeImage { Shape = new WellShape(Color.Hex(0xF4DDB2), Palette.Biscuit, 30) }];
        Children =
        [
            caption.Sized(height: 80).In(Anchor.FillTop, new(15, 8, 15, 0)),
            new BlockShape(Palette.Wood, 10, 9).Drawn().Sized(height: 36).In(Anchor.FillBottom, new(-8, 0, -8, 44)),
            Slots.container.Sized(height: 200).In(Anchor.FillBottom, new(0, 0, 0, 80))
        ];
    }

    public SimpleList<ManufactureReadyItemView, ManufactureReadyItemView.Data> Slots { get; }

    /// <summary>The layer with the pictures of flying sacks. The screen adds it in front of the mill and the shelf.</summary>
    public Panel Flights { get; } = new();

    /// <summary>Must be called when the panel opens. The next refresh then shows all feed without animation.</summary>
    public void Reset()
    {
        _openings++;
        _filled = null;
        _arriving.Clear();
        Flights.Object.DestroyChildren();
    }

    /// <summary>Shows the feed that is stored in the mill. Feed that is new since the last refresh flies to the shelf.</summary>
    /// <returns>Whether there is new feed.</returns>
    public bool Refresh(StorageSlot[] storage)
    {
        int[] filled = [.. Enumerable.Range(0, storage.Length).Where(slot => storage[slot].isOccupied)];
        int[] added = [.. filled.Except(_filled ?? filled)];
        _filled = filled;
        _arriving.UnionWith(added);
        Slots.SetData(storage.Select((slot, index) =>
            new ManufactureReadyItemView.Data(slot.stack, index, _arriving.Contains(index) || _itemsToCollect.Contains(index))));
        for (int i = 0; i < added.Length; i++)
            FlySackToShelf(added[i], i * FlightInterval).Forget();
        return added.Length > 0;
    }

    /// <summary>Takes all sacks over which the player has dragged the pointer. The screen sends the request at the end of the drag.</summary>
    public void TakePassed(ManufactureReadyItemView[] sacks) => Array.ForEach(sacks, sack => TryTake(sack));

    /// <summary>Moves a new sack of feed from the mill to its slot on the shelf, after a delay in seconds.</summary>
    async Task FlySackToShelf(int slot, float delay)
    {
        int opening = _openings;
        bool IsOutdated() => opening != _openings || !_screen.opened || IsDestroyed;

        await Wait.RealSeconds(ManufactureMachineView.FillTime + delay);
        if (IsOutdated())
            return;
        var view = Slots.GetElement(slot);
        SoundConfig.C.rewardFeedMill.PlayOnceInUI();
        await FactoryMotions.FlyToShelf(Flights, view.Content.Goods![0].GetIcon(), _screen.CurrentMachine.DropPoint, view, height: 50);
        if (IsOutdated())
            return;
        _arriving.Remove(slot);
        if (!_itemsToCollect.Contains(slot))
            view.ShowItem();
    }

    void TakeClicked(ManufactureReadyItemView sack)
    {
        if (TryTake(sack))
            _itemsToCollect.SendSoon().Forget();
    }

    bool TryTake(ManufactureReadyItemView sack)
    {
        if (!sack.IsReady || _screen.DragActive || !_itemsToCollect.TryTake(sack.Content.Index, sack.Content.Goods!, sack))
            return false;
        sack.HideItem();
        // During the town week, the player earns points for the feed. They appear at once, although the request is sent later.
        CoreEventPromoBehaviour.TryDropFakeSheets(CoreEventBehaviour.MillCollect.CalculatePoints(sack.Content.Goods!, 1), from: sack);
        return true;
    }
}
