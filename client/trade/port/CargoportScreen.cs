using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Services;
using Corvane.Spending;
using Corvane.Story;
using Corvane.Town;
using Corvane.Trade;
using Corvane.World;

namespace Corvane.Gui.Trade;

/// <summary>The screen of the port with all ships. Clicks and drags load and unload their crates. The player can also buy more ships.</summary>
public sealed class CargoportScreen
    : PurseScreen, IScreenSetup, IBackButtonCustomHandler, IDropTargetProvider, IPointerDragBegin, IPointerDrag, IPointerDragEnd, IUpdate
{
    /// <summary>The height of the quay, and those of its planks if the crates are in one or in two rows, in UI units.</summary>
    const float Quay = 268, Deck = 122, DeepDeck = 236;

    /// <summary>The point of the river that is in the centre of the screen's background, relative to the port, in cells.</summary>
    /// <remarks>With this point and <see cref="ViewSize"/>, ships sail past both shores without touching them in windows of up to 16:9.</remarks>
    static readonly Vector2 ViewFromPort = new(-.9f, 4.8f);

    /// <summary>Half the height of the background, in world units.</summary>
    const float ViewSize = 4.15f;

    static readonly Lkey Header = "Harbour";
    static readonly Lkey BuyShip = "One more ship";
    static readonly Lkey LockLevel = "One more ship";
    static readonly Lkey<LString> LockTale = "One more ship after the tale '[0]'";
    static readonly Lkey Unload = "Back, and not a crate missing. Sweep over them.";
    static readonly Lkey LoadThem = "Sweep over the crates. What you have goes aboard.";
    static readonly Lkey WaitForGoods = "Empty crates don't sail. Bring what the labels say.";
    static readonly Lkey AllAway = "All out. The river brings them back. It always does.";

    readonly StorageCount _storage = new();
    readonly ShapeImage _pier = new();
    readonly SimpleList<CargoportShipView, CargoportShipView.Data> _ships;
    readonly Label _words = Lettering.Sentence("", 28);
    readonly SkinButton _skinButton = new();

    readonly NextShipOffer _lockPanel = new();
    readonly CrateSweep _sweep;

    /// <summary>Whether the player has just bought a ship. Until the screen opens again, the next ship is hidden if it requires a higher level.</summary>
    bool _shipBought;

    /// <summary>Whether the purchase of a ship is running. A ship that appears meanwhile was just bought, and is shown with an animation.</summary>
    bool _buyAnimation;

    public CargoportScreen() : base(new(-122, -32), isVeiled: false)
    {
        _ships = new(() => new CargoportShipView(this)) { container = new Panel() };
        // With this width, no text has more than two lines. A third line would cover the flag of the first ship.
        _words.Rect.PreferredWidth = 420;
        _sweep = new(this);
        BuyButton.Clicked = () => this.PayOnce(BuyNextShip).Forget();
        var captain = new Row
        {
            Gap = 24,
            Children =
            [
                new Portrait(App.Assets.Get<Sprite>("eric"), Color.Hex(0x9CD3EE), 74),
                new Bubble(_words) { TailFrom = new(0, .5f), TailLength = 26, Padding = new(28, 20) }
            ]
        };
        Body.Add(
            new TouchArea().In(Anchor.Fill),
            new Shade(),
            _pier.Sized(height: Quay).In(Anchor.FillBottom),
            _ships.container.In(Anchor.Fill),
            captain.In(Anchor.TopLeft, new(34, 150, 0, 0)),
            _lockPanel.Sized(360, 200).In(Anchor.BottomLeft with { Pivot = new(.5f, 0) }),
            new TitleBoard("", 48, 340).Localized(Header).In(Anchor.TopLeft, new(32, 22, 0, 0)),
            _storage.In(Anchor.TopRight, new(0, 32, 122 + PurseWidth, 0)),
            _skinButton.Sized(210, 72).In(Anchor.TopRight, new(0, 124, 32, 0)),
            CreateCloseButton(),
            ToolTip);
        SubscribeWhenActive(Refresh).To<Cargoport>();
        SubscribeWhenActive(ShowOffer).To<Inventory>();
        Own(EventManager.Instance.AddHandler<TutorialSystem.Changed>(_ => ShowOffer()));
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Full;

    public override ScreenType screenType => ScreenType.Cargoport;

    public CargoNeedItemTooltipView ToolTip { get; } = new();

    public IEnumerable<CargoportShipView> Ships => _ships.Elements;

    public BlockButton BuyButton => _lockPanel.BuyButton;

    /// <summary>Whether a crate is being loaded, so that no other crate can be loaded or unloaded.</summary>
    public bool IsLoading { get; set; }

    public bool IsSpeedupAdsAvailable =>
        Module.IsSpeedupAdvertisementAvailable && CargoportConfig.Instance.speedupAdvertisementData.CanShow() && !TutorialSystem.active;

    /// <summary>The awards that the player has taken from all ships, but for which no request was sent yet. The barn must have space for them.</summary>
    public IEnumerable<ItemStack> LockedItems => Ships.SelectMany(ship => ship.LockedItems);

    static Cargoport Module => Cargoport.InstanceReadonly;

    internal static PortEntityBehaviour? Port => GameScenePlayerCity.Get()?.GetSlot<PortEntityBehaviour>();

    /// <summary>Whether the next ship is shown, with its price or the requirement for it.</summary>
    bool IsShipOffered => Module.CanHaveMore && (Module.CanBuy || !(_shipBought || _buyAnimation));

    /// <summary>Returns the barn's counter on this screen for items, and null for other rewards.</summary>
    IDropTarget? IDropTargetProvider.GetDropTarget(ItemStack stack) => _storage.IsTarget(stack) ? _storage : null;

    public Task Setup()
    {
        _skinButton.Object.Active = false;
        if (Port is { } port)
        {
            port.slotData.sounds?.dialogEvent?.PlayOnceInDefault();
            _skinButton.Setup(port);
        }
        _shipBought = false;
        Refresh();
        return Task.CompletedTask;
    }

    public override void Close()
    {
        CollectItems().Forget();
        base.Close();
    }

    /// <summary>Closes the tooltip of a crate if it is open. Otherwise closes the screen.</summary>
    public bool HandleBackClick()
    {
        SoundConfig.C.defaultButtonClick.PlayOnceInUI();
        if (ToolTip.Object.Active)
            ToolTip.Close();
        else
            Close();
        return true;
    }

    void IPointerDragBegin.OnPointerDragBegin(PointerEvent e) => _sweep.Begin(e.PressPosition);

    void IPointerDrag.OnPointerDrag(PointerEvent e) => _sweep.MoveTo(e.Position);

    void IPointerDragEnd.OnPointerDragEnd(PointerEvent e) => _sweep.MoveTo(e.Position);

    /// <summary>Sends a request for the awards that the player has taken, as soon as the pointer is released.</summary>
    /// <remarks>The end of a drag isn't enough for this: clicks also take awards, sometimes only after the player has enlarged the barn.</remarks>
    void IUpdate.Update()
    {
        if (WorldController.Touch == null && _ships.FindIndex(ship => ship.HasMarks) >= 0)
            CollectItems().Forget();
    }

    public void Refresh()
    {
        int owned = Module.ships?.Length ?? 0;
        var ships = Enumerable.Range(0, owned).Select(i => new CargoportShipView.Data(Module.ships![i], i, buyAnimation: _buyAnimation && i == owned - 1));
        _ships.SetData(IsShipOffered ? ships.Append(new(null, owned, Module.GetNextShipCost().cost)) : ships);
        ShowWords();
        ShowOffer();
        Arrange();
    }

    /// <summary>Shows the captain's hint for the current state of the ships. While a ship is about to leave, the previous hint remains.</summary>
    public void ShowWords()
    {
        if (!Ships.Any(ship => ship.IsLeaving))
            _words.Localized(GetWords());
    }

    protected internal override RenderTarget CaptureWorld() =>
        Port is { } port ? RiverPhoto.Take(port.position + ViewFromPort, ViewSize, port.SkinGroupViews.Select(berth => berth.Object)) : base.CaptureWorld();

    protected override void Arrange()
    {
        int count = _ships.itemsCount;
        if (count == 0)
            return;
        float width = ScreenWidth / count;
        bool hasTwoRows = false;
        int index = 0;
        foreach (var ship in Ships)
        {
            bool needsTwoRows = ship.Arrange((index + .5f) * width, width);
            hasTwoRows |= needsTwoRows;
            index++;
        }
        _pier.Shape = new PierShape(hasTwoRows ? DeepDeck : Deck);
        _lockPanel.Rect.Position = new((count - .5f) * width, 66);
    }

    /// <summary>Returns the captain's hint. Ships without an order are ignored.</summary>
    static Lkey GetWords()
    {
        var ships = (Module.ships ?? []).OfType<CargoportShip>().ToArray();
        if (ships.Any(ship => ship.IsFinish))
            return Unload;
        if (ships.All(ship => ship.finishTime.IsActive))
            return AllAway;
        return ships.Any(ship => ship.NeedAction) ? LoadThem : WaitForGoods;
    }

    void ShowOffer()
    {
        _lockPanel.Object.Active = IsShipOffered && !TutorialSystem.active;
        if (!IsShipOffered)
            return;
        var cost = Module.GetNextShipCost();
        if (!Module.CanBuy)
            _lockPanel.ShowRequirement(LockLevel, GlobalKeys.LevelNumber[Module.GetNextUnlockLevel()]);
        else if (cost.GetRequirement()?.GetRequirementByType(Requirement.Type.Tale) != null)
            _lockPanel.ShowRequirement(LockTale[cost.requiredTale.ToVariant()!.caption], level: null);
        else
            _lockPanel.ShowPrice(BuyShip, cost.cost);
    }

    async Task<bool> BuyNextShip()
    {
        _buyAnimation = true;
        _shipBought = false;
        try
        {
            var cost = Module.GetNextShipCost().cost;
            _shipBought = await UserGlobal.SendRequestIfEnough(cost, new Cargoport.BuyNextShipRequest(), LocationType.Cargo,
                onRequestReady: () => DropSystem.FlyPayment(cost, BuyButton.Rect.ScreenAt(.5f, .5f), this));
            return _shipBought;
        }
        finally
        {
            _buyAnimation = false;
        }
    }

    /// <summary>Sends a request for all awards that the player has taken from the ships.</summary>
    internal async Task CollectItems()
    {
        if (Locked)
            return;
        Cargoport.ShipAwardData[] taken = [.. Ships.Select(ship => ship.GetItemsToCollect()).OfType<Cargoport.ShipAwardData>()];
        if (taken.Length == 0)
            return;
        using var busy = Lock();
        try
        {
            await new Cargoport.GetItemsRequest { ships = taken };
        }
        finally
        {
            foreach (var ship in Ships)
                ship.EndCollect();
            Refresh();
        }
    }
}
