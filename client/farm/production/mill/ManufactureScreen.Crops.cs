using Corvane.Gui.Shell;

namespace Corvane.Gui.Farm;

// The tiles of the crops. The player drags a crop to the tray or clicks its tile. In both cases, the tray shows in advance how far it would be filled.
// Crops are added in loads. Each load fills some of the tray's holes with grains, and a full tray becomes a sack of feed.
public sealed partial class ManufactureScreen
{
    const float TileGap = 12;

    /// <summary>The tiles in <see cref="_cropList"/>. Null until the panel opens, and replaced for a mill whose tiles have another width.</summary>
    SimpleList<ManufactureItemView, ManufactureTool>? _cropTiles;

    /// <summary>The tile under the pointer, or null.</summary>
    ManufactureItemView? _pointed;

    /// <summary>The crop that the player is dragging or has just dropped.</summary>
    ManufactureTool Dragged => (ManufactureTool)CurrentTool!;

    /// <summary>Returns the tile of a crop, or null if the mill doesn't accept it.</summary>
    public ManufactureItemView? GetItemView(ItemId item) => _cropTiles?.Elements.FirstOrDefault(view => view.IsIncoming(item));

    /// <summary>Adapts the tiles to the number of crops that the mill accepts. One mill accepts three, the other one five.</summary>
    /// <returns>The width of all tiles together, in UI units.</returns>
    float FitCrops(int count)
    {
        float tileWidth = count > 3 ? 134 : 168;
        if (_cropTiles?.GetElement(0).Rect.Size.X != tileWidth)
            CreateTiles(tileWidth);
        return count * (tileWidth + TileGap) - TileGap;
    }

    void CreateTiles(float width)
    {
        _cropTiles?.container.DestroyObject();
        _cropTiles = new(() => new ManufactureItemView(width) { Clicked = view => PourByClick(view).Forget(), Pointed = OnPointed })
        {
            container = new Row { Gap = TileGap, Align = new(.5f) }
        };
        _cropList.Add(_cropTiles.container);
        _cropList.Content = _cropTiles.container.Rect;
    }

    protected override void OnStartDragInternal()
    {
        int loads = Dragged.GetMaxMultiplier();
        _loadsBadge.Text = $"{loads}";
        _loadsBadge.Object.Active = loads > 1;
        ShowPrediction();
    }

    protected override async Task OnEndDragInternal()
    {
        // Removes the prediction for the crop, because the player has released it.
        ShowPrediction();
        if (CurrentMachine.Rect.ContainsScreen(ToolPosition))
            using (Lock())
                await Pour(Dragged, ToolPosition);
        await base.OnEndDragInternal();
    }

    void OnPointed(ManufactureItemView view, bool isOver)
    {
        if (!isOver && view != _pointed)
            return;
        _pointed?.IsChosen = false;
        _pointed = isOver ? view : null;
        _pointed?.IsChosen = true;
        ShowPrediction();
    }

    /// <summary>Marks in the tray how many grains would come from the crop that the player is dragging or pointing at.</summary>
    void ShowPrediction()
    {
        if ((DragActive ? Dragged : _pointed?.Tool) is not { } tool)
        {
            CurrentMachine.ClearPredictions();
            return;
        }
        int loads = tool.GetMaxMultiplier();
        CurrentMachine.PredictBars(loads * tool.Incoming.point, tool.GetPortions(loads));
    }

    async Task PourByClick(ManufactureItemView view)
    {
        if (Locked)
            return;
        using (Lock())
            await Pour(view.Tool!, view.Rect.ScreenAt(.5f, .5f));
    }

    async Task Pour(ManufactureTool tool, Vector2 from)
    {
        if (await tool.Apply() is not { } spent)
            return;
        SoundConfig.C.applyToolFeedMill.PlayOnceInUI();
        DropSystem.Fly(spent, from, CurrentMachine.Rect.ScreenAt(.3f, .6f), this);
    }
}
