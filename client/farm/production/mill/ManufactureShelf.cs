using Corvane.Events;

namespace Corvane.Gui.Farm;

/// <summary>The shelf of a feed mill. New sacks of feed fly to it, and the player takes them with a click or by dragging over them.</summary>
sealed class ManufactureShelf : UIComponent
{
    public const float Width = 546;

    /// <summary>The time between the starts of two sacks that are finished together, in seconds.</summary>
    const float FlightInterval = .15f;

    readonly ManufactureScreen _screen;
    readonly TakenGoods _taken;

    /// <summary>The slots that already contained feed at the last refresh. Feed in any other slot is new.</summary>
    readonly HashSet<int> _seen = [];

    /// <summary>The slots whose feed is still flying from the mill to the shelf.</summary>
    /// <remarks>A new set is created each time the panel opens, so that earlier flights notice that they are out of date.</remarks>
    HashSet<int> _arriving = [];

    public ManufactureShelf(ManufactureScreen screen, TakenGoods taken, UIComponent caption)
    {
        _screen = screen;
        _taken = taken;
        Slots = new(() => new ManufactureReadyItemView { Clicked = Take }) { container = new Row { Align = new(.5f, 0) } };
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

    /// <summary>Stops all flights, because the panel opens again and may now show another mill. The next refresh must not be animated.</summary>
    public void Reset()
    {
        _arriving = [];
        Flights.Object.DestroyChildren();
    }

    /// <summary>Shows the feed that is stored in the mill.</summary>
    /// <param name="animate">Whether new sacks fly to the shelf. Otherwise, they are there immediately.</param>
    /// <returns>Whether any sacks fly to the shelf.</returns>
    public bool Refresh(StorageSlot[] storage, bool animate)
    {
        int[] filled = [.. Enumerable.Range(0, storage.Length).Where(slot => storage[slot].isOccupied)];
        int[] made = animate ? [.. filled.Where(slot => !_seen.Contains(slot))] : [];
        _seen.Clear();
        _seen.UnionWith(filled);
        _arriving.UnionWith(made);
        Slots.SetData(storage.Select((slot, index) =>
            new ManufactureReadyItemView.Data(slot.stack, index, _arriving.Contains(index) || _taken.Contains(index))));
        for (int i = 0; i < made.Length; i++)
            FlySackToShelf(made[i], i * FlightInterval).Forget();
        return made.Length > 0;
    }

    /// <summary>Takes all sacks between two points of the screen, because the player has dragged the pointer from one to the other.</summary>
    public void TakeBetween(Vector2 from, Vector2 to)
    {
        // Half the width of a sack, so that a fast pointer skips none.
        float step = Slots.GetElement(0).Rect.Width / 2 * _screen.Object.Get<Canvas>()!.ScaleFactor;
        foreach (var sack in GUIUtils.GetElementsInSegment<ManufactureReadyItemView>(from, to, step).ToArray())
            TryTake(sack);
    }

    /// <summary>Moves a new sack of feed from the mill to its slot on the shelf, after a delay in seconds.</summary>
    /// <remarks>Ends early if the panel is opened again in the meantime, because it may then show the other mill.</remarks>
    async Task FlySackToShelf(int slot, float delay)
    {
        var arriving = _arriving;
        await Wait.RealSeconds(ManufactureMachineView.FillTime + delay);
        if (arriving != _arriving)
            return;
        var itemView = Slots.GetElement(slot);
        if (_screen.opened && !itemView.IsDestroyed)
        {
            SoundConfig.C.rewardFeedMill.PlayOnceInUI();
            await FactoryMotions.FlyToShelf(Flights, itemView.Content.Goods![0].GetIcon(), _screen.CurrentMachine.DropPoint, itemView, height: 50);
            if (arriving != _arriving)
                return;
        }
        _arriving.Remove(slot);
        if (!itemView.IsDestroyed && !_taken.Contains(slot))
            itemView.ShowItem();
    }

    void Take(ManufactureReadyItemView sack)
    {
        if (TryTake(sack))
            _taken.SendSoon().Forget();
    }

    bool TryTake(ManufactureReadyItemView sack)
    {
        if (!sack.IsReady || _screen.DragActive || !_taken.TryTake(sack.Content.Index, sack.Content.Goods!, sack))
            return false;
        sack.HideItem();
        // During the town week, the player earns points for the feed. They appear at once, although the request is sent later.
        CoreEventPromoBehaviour.TryDropFakeSheets(CoreEventBehaviour.MillCollect.CalculatePoints(sack.Content.Goods!, 1), from: sack);
        return true;
    }
}
