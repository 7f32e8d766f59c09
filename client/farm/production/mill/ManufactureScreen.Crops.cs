using Corvane.Gui.Shell;

namespace Corvane.Gui.Farm;

// The left part of the panel. The player drags a crop to the tray or clicks its tile. In both cases, the tray shows in advance how far it would be filled.
// Crops are added in loads. Each load gives some grains, which fill the holes of the tray, and a full tray becomes a sack of feed.
public sealed partial class ManufactureScreen
{
    const float TileGap = 12;
    static readonly Lkey MillIsFull = "Collect the feed first";

    /// <summary>The left part of the panel: the crops and the multiplier, or a message if the shelf is full.</summary>
    readonly Panel _choice = new();

    /// <summary>The area of the crops. It never scrolls, but it recognises when the player drags a crop.</summary>
    readonly HorizontalScrollRectEx _cropList = new() { Horizontal = false };
    readonly Label _fullBlock = Lettering.Plain("", 38, Palette.Mocha).Localized(MillIsFull).Centred();

    /// <summary>Shows beside the crop that the player is dragging how many loads of it will be added.</summary>
    readonly Badge _loadsBadge = new("", Tone.Leaf, 24);

    /// <summary>The tiles in <see cref="_cropList"/>. Null until the panel opens, and replaced for a mill whose tiles have another width.</summary>
    SimpleList<ManufactureItemView, ManufactureTool>? _cropTiles;
    float _tileWidth;

    ManufactureItemView? _pointed;

    /// <summary>Determines how often a click or drag adds a crop to the mill.</summary>
    public MultiplierSelector Multiplier { get; } = new(1, 2, 3);

    /// <summary>The crop that the player is dragging or has just dropped, until it is added. Otherwise null.</summary>
    ManufactureTool? Dragged => (ManufactureTool?)CurrentTool;

    /// <summary>Returns the tile of a crop, or null if the mill doesn't accept it.</summary>
    public ManufactureItemView? GetItemView(ItemId item) => _cropTiles?.Elements.FirstOrDefault(tile => tile.IsIncoming(item));

    void CreateChoice()
    {
        Multiplier.OnSelectionChanged += OnMultiplierChanged;
        ListenTo(_cropList);
        _choice.Add(
            // The list is larger than its tiles, because the frame of the chosen tile needs space, too.
            _cropList.Sized(height: 250).In(Anchor.FillTop, new(-16, -12, -16, 0)),
            _fullBlock.In(Anchor.Fill),
            Multiplier.On(Anchor.Bottom, y: 62));
        dragItem.Add(_loadsBadge.On(Anchor.Center, 46, -42));
    }

    /// <summary>Adapts the tiles to the number of crops that the mill accepts, which is three or five. Returns the width of all tiles, in UI units.</summary>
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

    void ShowChoice(bool isFull)
    {
        // Until the tutorial about the mill is finished, the player can add each crop only once at a time.
        bool isMultiplierEnabled = Tutorial.InstanceReadonly.IsFinished(TutorialId.FeedMill);
        int multiplier = isMultiplierEnabled ? Multiplier.multiplier : 1;
        _cropTiles!.SetData(Mill.Data.manufacture.incoming.Select((_, index) => new ManufactureTool(_building, index, multiplier)));
        _fullBlock.Object.Active = isFull;
        _cropList.Object.Active = !isFull;
        Multiplier.Object.Active = !isFull && isMultiplierEnabled;
        // The prediction is calculated from the new tools of the tiles.
        ShowPrediction();
    }

    void OnMultiplierChanged()
    {
        Storage.Player().multiplierIndex = Multiplier.currentIndex;
        OnRefresh();
    }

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

    sealed class Storage : LocalStorage.LocalStorageData<ManufactureScreen, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>The player's last choice in the <see cref="MultiplierSelector"/>, as an index. It is restored when the panel opens again.</summary>
        public int multiplierIndex;
    }
}
