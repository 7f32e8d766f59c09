using Corvane.Gui.Shell;

namespace Corvane.Gui.Farm;

// The tiles of the crops. The player drags a crop to the tray or clicks its tile. In both cases, the tray shows in advance how far it would be filled.
// Crops are added in loads. Each load gives some grains, which fill the holes of the tray, and a full tray becomes a sack of feed.
public sealed partial class ManufactureScreen
{
    const float TileGap = 12;

    /// <summary>The tiles in <see cref="_cropList"/>. Null until the panel opens, and replaced for a mill whose tiles have another width.</summary>
    SimpleList<ManufactureItemView, ManufactureTool>? _cropTiles;
    float _tileWidth;

    /// <summary>The tile under the pointer, or null.</summary>
    ManufactureItemView? _pointed;

    /// <summary>The crop that the player is dragging or has just dropped, until it is added. Otherwise null.</summary>
    ManufactureTool? Dragged => (ManufactureTool?)CurrentTool;

    /// <summary>Returns the tile of a crop, or null if the mill doesn't accept it.</summary>
    public ManufactureItemView? GetItemView(ItemId item) => _cropTiles?.Elements.FirstOrDefault(tile => tile.IsIncoming(item));

    /// <summary>Adapts the tiles to the number of crops that the mill accepts. One mill accepts three, the other one five.</summary>
    /// <returns>The width of all tiles together, in UI units.</returns>
    float FitCrops(int count)
    {
        float tileWidth = count > 3 ? 134 : 168;
        if (tileWidth != _tileWidth)
            CreateTiles(tileWidth);
        return count * (tileWidth + TileGap) - TileGap;
    }

    void CreateTiles(float width)
    {
        _tileWidth = width;
        _cropTiles?.container.DestroyObject();
        _cropTiles = new(() => new ManufactureItemView(width) { Clicked = PourByClick, Pointed = OnPointed })
        {
            container = new Row { Gap = TileGap, Align = new(.5f) }
        };
        _cropList.Add(_cropTiles.container);
        _cropList.Content = _cropTiles.container.Rect;
    }

    /// <summary>Updates the tiles. A click or drag then adds a crop as often as the multiplier says, if that is possible.</summary>
    void ShowCrops(int multiplier) =>
        _cropTiles!.SetData(Mill.Data.manufacture.incoming.Select((_, index) => new ManufactureTool(_building, index, multiplier)));

    protected override void OnStartDragInternal()
    {
        int loads = Dragged!.GetMaxMultiplier();
        _loadsBadge.Text = $"{loads}";
        _loadsBadge.Object.Active = loads > 1;
        ShowPrediction();
    }

    protected override async Task OnEndDragInternal()
    {
        // The drag is already over, so the tray no longer shows the prediction for the released crop.
        ShowPrediction();
        if (CurrentMachine.Rect.ContainsScreen(ToolPosition))
            await Pour(Dragged!, ToolPosition);
        await base.OnEndDragInternal();
    }

    void PourByClick(ManufactureItemView tile)
    {
        if (!Locked)
            Pour(tile.Tool!, tile.Rect.ScreenAt(.5f, .5f)).Forget();
    }

    /// <summary>Adds a crop to the mill. Its picture flies from a point of the screen to the tray.</summary>
    async Task Pour(ManufactureTool crop, Vector2 from)
    {
        using var busy = Lock();
        var spent = await crop.Apply();
        if (spent == null)
            return;
        SoundConfig.C.applyToolFeedMill.PlayOnceInUI();
        DropSystem.Fly(spent, from, CurrentMachine.Rect.ScreenAt(.3f, .6f), this);
    }

    void OnPointed(ManufactureItemView tile, bool isOver)
    {
        // The next tile may be entered before the previous one is left.
        if (!isOver && tile != _pointed)
            return;
        _pointed?.IsChosen = false;
        _pointed = isOver ? tile : null;
        _pointed?.IsChosen = true;
        ShowPrediction();
    }

    /// <summary>Shows in the tray what would come from the crop that the player is dragging, otherwise from the one under the pointer.</summary>
    void ShowPrediction()
    {
        if ((DragActive ? Dragged : _pointed?.Tool) is not { } crop)
        {
            CurrentMachine.ClearPredictions();
            return;
        }
        int loads = crop.GetMaxMultiplier();
        CurrentMachine.PredictBars(grains: loads * crop.Incoming.point, sacks: crop.GetPortions(loads));
    }
}
