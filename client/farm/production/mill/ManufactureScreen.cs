using Corvane.Farm;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>The panel of a feed mill. The player adds crops to a tray. Each time the tray is full, the mill puts a sack of feed on the shelf.</summary>
/// <remarks>This part opens and refreshes the panel. The part Crops contains its left side, from which the player adds crops to the tray.</remarks>
public sealed partial class ManufactureScreen : ProductionScreen, IScreenSetup<ManufactureEntityBehaviour>
{
    /// <summary>The sizes of the panel and of its parts, the gaps between the parts, and the margins, in UI units.</summary>
    const float PanelHeight = 424, PartHeight = 342, MachineWidth = 470, Gap = 28, Margin = 26;

    static readonly Lkey<int> AnimalsComeLater = "More animals at level [0]";

    /// <summary>The text above the shelf: which animals eat the feed, and at which level the player gets more of them.</summary>
    readonly Label _feedDesc = Lettering.Plain("", 30, Palette.Mocha), _animalsLevel = Lettering.Plain("", 26, Palette.Mocha);
    readonly ManufactureShelf _shelf;
    readonly TakenGoods _itemsToCollect;

    /// <summary>Whether the panel has shown the state of the mill since it opened. Only later changes are animated.</summary>
    bool _hasShownState;

    // Set when the screen opens, before its first refresh.
    ManufactureEntityBehaviour _building = null!;
    EntityPanelTool? _panelTool;

    public ManufactureScreen()
    {
        _itemsToCollect = new(this, CollectRecipes) { Sent = OnRefresh };
        _shelf = new(this, _itemsToCollect, caption: new Column { Gap = 2, Align = new(.5f), Children = [_feedDesc, _animalsLevel] });
        CreateChoice();
        var parts = new Row
        {
            Gap = Gap,
            Padding = new(Margin, Margin, Margin, 0),
            Children = [_choice, CurrentMachine.Sized(MachineWidth, PartHeight), _shelf.Sized(ManufactureShelf.Width, PartHeight)]
        };
        panel.Content.Add(parts.In(Anchor.Fill), _shelf.Flights);
        SubscribeWhenActive(OnRefresh).To<Manufacture>().To<Inventory>().To<Tutorial>();
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.None;
    public override ScreenType screenType => ScreenType.Manufacture;

    /// <summary>The tray of the mill. The player drops crops on it.</summary>
    public ManufactureMachineView CurrentMachine { get; } = new();

    /// <summary>The slots of the shelf for finished feed.</summary>
    public SimpleList<ManufactureReadyItemView, ManufactureReadyItemView.Data> StorageList => _shelf.Slots;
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
        _hasShownState = false;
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

    void ShowTexts(ManufactureData data)
    {
        panel.Board.Localized(data.caption);
        _feedDesc.Localized(data.feedDesc);
        _animalsLevel.Object.Active = !data.manufacture.type.IsAnimalUnlocked(out int level);
        _animalsLevel.Localized(AnimalsComeLater[level]);
    }

    void AdaptWidth(int crops)
    {
        float choiceWidth = FitCrops(crops);
        _choice.Sized(choiceWidth, PartHeight);
        panel.Rect.Size = new(choiceWidth + MachineWidth + ManufactureShelf.Width + 2 * (Gap + Margin + WoodPanelShape.Frame), PanelHeight);
        Arrange();
    }

    void OnRefresh()
    {
        if (_building.IsDestroyed)
            return;
        bool hasNewFeed = _shelf.Refresh(Mill.storage);
        CurrentMachine.OnRefresh(Mill.fill, isDone: hasNewFeed, animate: _hasShownState);
        _hasShownState = true;
        ShowChoice(isFull: Mill.CountFreeSlots() == 0);
    }

    async Task CollectRecipes(int[] slots) => await new Manufacture.CollectItemsRequest { sceneId = _building.SceneId, slots = slots };
}
