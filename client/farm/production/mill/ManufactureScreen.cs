using Corvane.Events;
using Corvane.Farm;
using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>The panel of a feed mill. The player adds crops to a tray. Each time the tray is full, the mill puts a sack of feed on the shelf.</summary>
public sealed class ManufactureScreen : ProductionScreen, IScreenSetup<ManufactureEntityBehaviour>
{
    const float MachineWidth = 470, ShelfWidth = 546, Inside = 342, Margin = 26, Gap = 28, TileGap = 12;

    static readonly Lkey MillIsFull = "Collect the feed first";
    static readonly Lkey<int> AnimalsComeLater = "More animals at level [0]";

    readonly HorizontalScrollRectEx _crops = new() { Horizontal = false };
    readonly Label _fullBlock = Lettering.Plain("", 38, Palette.Mocha).Localized(MillIsFull).Centred();
    readonly MultiplierSelector _multiplier = new(1, 2, 3);
    readonly Panel _shelf = new Panel { With = [new ShapeImage { Shape = new WellShape(Color.Hex(0xF4DDB2), Palette.Biscuit, 30) }] };
    readonly Label _feedDesc = Lettering.Plain("", 30, Palette.Mocha), _animalsLevel = Lettering.Plain("", 26, Palette.Mocha);
    readonly Badge _loads = new("", Tone.Leaf, 24) { Rect = { Position = new(46, -42) } };
    readonly TakenGoods _taken;

    /// <summary>The slots that already contained feed at the last refresh. Feed in any other slot is new.</summary>
    readonly HashSet<int> _seen = [];

    /// <summary>The layer with the pictures of sacks that fly from the mill to the shelf.</summary>
    readonly Panel _flights = new();

    /// <summary>The slots whose feed is still flying from the mill to the shelf. A new set is created each time the panel opens.</summary>
    HashSet<int> _arriving = [];

    SimpleList<ManufactureItemView, ManufactureTool> _items = null!;
    ManufactureItemView? _pointed;
    Vector2 _dropPoint;
    bool _needAnimate;

    // Set when the screen opens.
    ManufactureEntityBehaviour _building = null!;
    EntityPanelTool? _panelTool;

    public ManufactureScreen()
    {
        ListenTo(_crops);
        _multiplier.OnSelectionChanged += OnMultiplierChanged;
        _taken = new(this, async slots => await new Manufacture.CollectItemsRequest { sceneId = _building.SceneId, slots = slots })
        {
            Sent = () =>
            {
                if (active)
                    OnRefresh();
            },
        };
        StorageList = new(() => new ManufactureReadyItemView { Clicked = Take })
        {
            container = new Panel { With = [new Row { Align = new(.5f, 0) }] }.At(0, 62, ShelfWidth, 200)
        };
        _shelf.Add(
            new Panel
            {
                With = [new Column { Gap = 2, Align = new(.5f) }],
                Children = [_feedDesc, _animalsLevel]
            }.Around(ShelfWidth / 2, 48, ShelfWidth - 30, 80),
            new ShapeImage { Shape = new BlockShape(Palette.Wood, 10, 9), TakesPointers = false }.At(-8, 262, ShelfWidth + 16, 36),
            StorageList.container);
        dragItem.Add(_loads);
        panel.Content.Add(_crops, _fullBlock, _multiplier, CurrentMachine, _shelf, _flights);
        SubscribeWhenActive(OnRefresh).To<Manufacture>().To<Inventory>().To<Tutorial>();
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.None;

    public override ScreenType screenType => ScreenType.Manufacture;

    /// <summary>The tray of the mill. The player drops crops on it.</summary>
    public ManufactureMachineView CurrentMachine { get; } = new();

    /// <summary>The slots of the shelf for finished feed.</summary>
    public SimpleList<ManufactureReadyItemView, ManufactureReadyItemView.Data> StorageList { get; }

    public MultiplierSelector Multiplier => _multiplier;

    protected override bool IsUsedInPanel => true;

    ManufactureEntity Mill => _building.Mill;

    ManufactureData.Manufacture Settings => Mill.Data.manufacture;

    /// <summary>Whether the player can use the <see cref="MultiplierSelector"/>. False until the tutorial about the mill is finished.</summary>
    static bool IsMultiplierEnabled => Tutorial.InstanceReadonly.IsFinished(TutorialId.FeedMill);

    public ManufactureItemView? GetItemView(ItemId item) => _items.Elements.FirstOrDefault(view => view.IsIncoming(item));

    public Task Setup(ManufactureEntityBehaviour building)
    {
        _building = building;
        building.PlayDialogSound();
        panel.Board.Localized(building.Data.caption);
        CurrentMachine.Setup(Settings);
        _feedDesc.Localized(((ManufactureData)building.Data).feedDesc);
        bool isUnlocked = Settings.type.IsAnimalUnlocked(out int level);
        _animalsLevel.Localized(AnimalsComeLater[level]);
        _animalsLevel.Object.Active = !isUnlocked;
        _multiplier.Setup(Storage.Player().multiplierIndex);
        ArrangeParts(Settings.incoming.Length);
        _needAnimate = false;
        _arriving = [];
        _flights.Object.DestroyChildren();
        WorldController.Instance!.KeepInSight(building, .53f);
        if (((ManufactureData)building.Data).SupportTutorial)
            FeedMillTutorial.Start().Forget();
        return Task.CompletedTask;
    }

    protected internal override Task OnActivate(bool push)
    {
        _panelTool = EntityPanelTool.Start(_building, this);
        return base.OnActivate(push);
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        var done = base.OnDeactivate(pop);
        _panelTool?.Stop();
        _taken.Send().Forget();
        return done;
    }

    protected override void OnStartDragInternal()
    {
        int loads = ((ManufactureTool)CurrentTool!).GetMaxMultiplier();
        _loads.Text = $"{loads}";
        _loads.Object.Active = loads > 1;
        ShowPrediction();
    }

    protected override void OnDragInternal(Vector2 point) => _dropPoint = point;

    protected override async Task OnEndDragInternal()
    {
        ShowPrediction();
        if (CurrentMachine.Rect.ContainsScreen(_dropPoint))
            using (Lock())
                await Pour((ManufactureTool)CurrentTool!, _dropPoint);
        await base.OnEndDragInternal();
    }

    protected override void CollectReadyItem(Vector2 point)
    {
        if (Locked || DragActive)
            return;
        float step = StorageList.GetElement(0).Rect.Width / 2 * Object.Get<Canvas>()!.ScaleFactor;
        foreach (var sack in GUIUtils.GetElementsInSegment<ManufactureReadyItemView>(lastGatherDragPoint, point, step).ToArray())
            TryTake(sack);
    }

    protected override void OnEndGather() => _taken.Send().Forget();

    /// <summary>Arranges the panel, with a tile for each kind of crop that the mill accepts.</summary>
    /// <param name="crops">The number of these kinds.</param>
    void ArrangeParts(int crops)
    {
        float tile = crops > 3 ? 134 : 168, width = crops * (tile + TileGap) - TileGap;
        if (_items == null || _items.GetElement(0).Rect.Size.X != tile)
        {
            _items?.container.DestroyObject();
            _items = new(() => new ManufactureItemView(tile) { Clicked = view => PourByClick(view).Forget(), Pointed = OnPointed })
            {
                container = new Panel { With = [new Row { Gap = TileGap, Align = new(.5f) }] }
            };
            _items.container.Rect.Anchor = Anchor.Fill;
            _items.container.Rect.Margins = 0;
            _crops.Add(_items.container);
            _crops.Content = _items.container.Rect;
        }
        // The list is larger than its tiles, because the frame of the chosen tile needs space, too.
        _crops.At(Margin - 16, 14, width + 32, 250);
        _fullBlock.At(Margin, 24, width, Inside);
        _multiplier.Around(Margin + width / 2, 306);
        CurrentMachine.At(Margin + width + Gap, 26, MachineWidth, Inside);
        _shelf.At(Margin + width + Gap + MachineWidth + Gap, 26, ShelfWidth, Inside);
        panel.Rect.Size = new(2 * Margin + width + 2 * Gap + MachineWidth + ShelfWidth + 2 * WoodPanelShape.Frame, 424);
        Arrange();
    }

    void OnMultiplierChanged()
    {
        Storage.Player().multiplierIndex = _multiplier.currentIndex;
        OnRefresh();
    }

    void OnRefresh()
    {
        if (_building.IsDestroyed)
            return;
        int[] filled = [.. Enumerable.Range(0, Mill.storage.Length).Where(slot => Mill.storage[slot].isOccupied)];
        int[] made = _needAnimate ? [.. filled.Where(slot => !_seen.Contains(slot))] : [];
        _seen.Clear();
        _seen.UnionWith(filled);
        _arriving.UnionWith(made);

        CurrentMachine.OnRefresh(Mill.fill, isDone: made.Length > 0, _needAnimate);
        int multiplier = IsMultiplierEnabled ? _multiplier.multiplier : 1;
        _items.SetData(Settings.incoming.Select((_, index) => new ManufactureTool(_building, index, multiplier)));
        StorageList.SetData(Mill.storage.Select((slot, index) =>
            new ManufactureReadyItemView.Data(slot.stack, index, _arriving.Contains(index) || _taken.Contains(index))));
        bool isFull = Mill.CountFreeSlots() == 0;
        _fullBlock.Object.Active = isFull;
        _crops.Object.Active = !isFull;
        _multiplier.Object.Active = !isFull && IsMultiplierEnabled;
        _needAnimate = true;
        ShowPrediction();
        for (int i = 0; i < made.Length; i++)
            FlySackToShelf(made[i], i * .15f).Forget();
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
        if ((DragActive ? (ManufactureTool?)CurrentTool : _pointed?.Tool) is not { } tool)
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

    /// <summary>Moves a new sack of feed from the mill to its slot on the shelf, after a delay in seconds.</summary>
    /// <remarks>Ends early if the panel is opened again in the meantime, because it may then show the other mill.</remarks>
    async Task FlySackToShelf(int slot, float delay)
    {
        var arriving = _arriving;
        await Wait.RealSeconds(ManufactureMachineView.FillTime + delay);
        if (arriving != _arriving)
            return;
        var itemView = StorageList.GetElement(slot);
        if (opened && !itemView.IsDestroyed)
        {
            SoundConfig.C.rewardFeedMill.PlayOnceInUI();
            await FactoryMotions.FlyToShelf(_flights, itemView.Content.Goods![0].GetIcon(), CurrentMachine.DropPoint, itemView, height: 50);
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
        if (!sack.IsReady || DragActive || !_taken.TryTake(sack.Content.Index, sack.Content.Goods!, sack))
            return false;
        sack.HideItem();
        CoreEventPromoBehaviour.TryDropFakeSheets(CoreEventBehaviour.MillCollect.CalculatePoints(sack.Content.Goods!, 1), from: sack);
        return true;
    }

    sealed class Storage : LocalStorage.LocalStorageData<ManufactureScreen, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>The player's last choice in the <see cref="MultiplierSelector"/>, as an index. It is restored when the panel opens again.</summary>
        public int multiplierIndex;
    }
}
