using Corvane.Farm;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>The panel of a feed mill. The player adds crops to a tray. Each time the tray is full, the mill puts a sack of feed on the shelf.</summary>
/// <remarks>This part lays out and refreshes the panel. <c>ManufactureScreen.Crops.cs</c> shows the crops and adds them to the tray.</remarks>
public sealed partial class ManufactureScreen : ProductionScreen, IScreenSetup<ManufactureEntityBehaviour>
{
    /// <summary>The sizes of the panel and of its parts, the gaps between the parts, and the margins, in UI units.</summary>
    const float PanelHeight = 424, PartHeight = 342, MachineWidth = 470, Gap = 28, Margin = 26;

    static readonly Lkey MillIsFull = "Collect the feed first";
    static readonly Lkey<int> AnimalsComeLater = "More animals at level [0]";

    /// <summary>The left part of the panel: the crops and the multiplier, or a message if the shelf is full.</summary>
    readonly Panel _choice = new();

    /// <summary>The area of the crops. It never scrolls, but it recognises when the player drags a crop.</summary>
    readonly HorizontalScrollRectEx _cropList = new() { Horizontal = false };

    /// <summary>Shows beside the crop that the player is dragging how many loads of it will be added.</summary>
    readonly Badge _loadsBadge = new("", Tone.Leaf, 24);

    readonly Label _fullBlock = Lettering.Plain("", 38, Palette.Mocha).Localized(MillIsFull).Centred();
    readonly Label _feedDesc = Lettering.Plain("", 30, Palette.Mocha), _animalsLevel = Lettering.Plain("", 26, Palette.Mocha);
    readonly ManufactureShelf _shelf;
    readonly TakenGoods _itemsToCollect;

    /// <summary>Whether changes are animated. False until the panel has shown the current state after opening.</summary>
    bool _needAnimate;

    // Set when the screen opens.
    ManufactureEntityBehaviour _building = null!;
    EntityPanelTool? _panelTool;

    public ManufactureScreen()
    {
        _itemsToCollect = new(this, CollectRecipes) { Sent = OnRefresh };
        _shelf = new(this, _itemsToCollect, caption: new Column { Gap = 2, Align = new(.5f), Children = [_feedDesc, _animalsLevel] });
        Multiplier.OnSelectionChanged += OnMultiplierChanged;
        ListenTo(_cropList);
        PlaceParts();
        SubscribeWhenActive(OnRefresh).To<Manufacture>().To<Inventory>().To<Tutorial>();
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.None;
    public override ScreenType screenType => ScreenType.Manufacture;

    /// <summary>The tray of the mill. The player drops crops on it.</summary>
    public ManufactureMachineView CurrentMachine { get; } = new();

    /// <summary>The slots of the shelf for finished feed.</summary>
    public SimpleList<ManufactureReadyItemView, ManufactureReadyItemView.Data> StorageList => _shelf.Slots;

    /// <summary>Determines how often a click or drag adds a crop to the mill.</summary>
    public MultiplierSelector Multiplier { get; } = new(1, 2, 3);

    protected override bool IsUsedInPanel => true;
    ManufactureEntity Mill => _building.Mill;

    public Task Setup(ManufactureEntityBehaviour building)
    {
        _building = building;
        building.PlayDialogSound();
        var data = Mill.Data;
        ShowTexts(data);
        CurrentMachine.Setup(data.manufacture);
        Multiplier.Setup(Storage.Player().multiplierIndex);
        AdaptWidth(data.manufacture.incoming.Length);
        _needAnimate = false;
        _shelf.Reset();
        // Keeps the mill so high that the panel doesn't cover its lower part.
        WorldController.Instance!.KeepInSight(building, lowest: .53f);
        if (data.SupportTutorial)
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
        _itemsToCollect.Send().Forget();
        return done;
    }

    protected override void CollectReadyItem(Vector2 point) => _shelf.TakePassed(GetPassed<ManufactureReadyItemView>(point, ManufactureReadyItemView.Width));
    protected override void OnEndGather() => _itemsToCollect.Send().Forget();

    void PlaceParts()
    {
        _choice.Add(
            // The list is larger than its tiles, because the frame of the chosen tile needs space, too.
            _cropList.Sized(height: 250).In(Anchor.FillTop, new(-16, -12, -16, 0)),
            _fullBlock.In(Anchor.Fill),
            Multiplier.On(Anchor.Bottom, y: 62));
        var parts = new Row
        {
            Gap = Gap,
            Padding = new(Margin, Margin, Margin, 0),
            Children = [_choice, CurrentMachine.Sized(MachineWidth, PartHeight), _shelf.Sized(ManufactureShelf.Width, PartHeight)]
        };
        panel.Content.Add(parts.In(Anchor.Fill), _shelf.Flights);
        dragItem.Add(_loadsBadge.On(Anchor.Center, 46, -42));
    }

    void ShowTexts(ManufactureData data)
    {
        panel.Board.Localized(data.caption);
        _feedDesc.Localized(data.feedDesc);
        _animalsLevel.Object.Active = !data.manufacture.type.IsAnimalUnlocked(out int level);
        _animalsLevel.Localized(AnimalsComeLater[level]);
    }

    /// <summary>Adapts the width of the panel to the number of different crops that the mill accepts.</summary>
    void AdaptWidth(int crops)
    {
        float choiceWidth = FitCrops(crops);
        _choice.Sized(choiceWidth, PartHeight);
        panel.Rect.Size = new(choiceWidth + MachineWidth + ManufactureShelf.Width + 2 * (Gap + Margin + WoodPanelShape.Frame), PanelHeight);
        Arrange();
    }

    void OnMultiplierChanged()
    {
        Storage.Player().multiplierIndex = Multiplier.currentIndex;
        OnRefresh();
    }

    void OnRefresh()
    {
        if (_building.IsDestroyed)
            return;
        bool hasNewFeed = _shelf.Refresh(Mill.storage);
        CurrentMachine.OnRefresh(Mill.fill, isDone: hasNewFeed, _needAnimate);
        _needAnimate = true;
        ShowChoice(isFull: Mill.CountFreeSlots() == 0);
        // Comes last, because the prediction is calculated from the tools of the tiles, which ShowChoice has just replaced.
        ShowPrediction();
    }

    /// <summary>Shows the crops and the multiplier, or a message if the shelf is full.</summary>
    void ShowChoice(bool isFull)
    {
        // Until the tutorial about the mill is finished, the player can add each crop only once at a time.
        bool isMultiplierEnabled = Tutorial.InstanceReadonly.IsFinished(TutorialId.FeedMill);
        ShowCrops(isMultiplierEnabled ? Multiplier.multiplier : 1);
        _fullBlock.Object.Active = isFull;
        _cropList.Object.Active = !isFull;
        Multiplier.Object.Active = !isFull && isMultiplierEnabled;
    }

    async Task CollectRecipes(int[] slots) => await new Manufacture.CollectItemsRequest { sceneId = _building.SceneId, slots = slots };

    sealed class Storage : LocalStorage.LocalStorageData<ManufactureScreen, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>The player's last choice in the <see cref="MultiplierSelector"/>, as an index. It is restored when the panel opens again.</summary>
        public int multiplierIndex;
    }
}
