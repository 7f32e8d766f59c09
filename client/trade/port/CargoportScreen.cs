using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Kit;
using Corvane.Modules;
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
    const float Quay = 268, Deck = 122, DeepDeck = 236;

    /// <summary>The point of the river that is in the centre of the screen's background, relative to the port, in cells.</summary>
    /// <remarks>With this point and <see cref="ViewSize"/>, ships sail past both shores without touching them in windows of up to 16:9.</remarks>
    static readonly Vector2 ViewFromPort = new(-.9f, 4.8f);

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

    // The offer of the next ship: its price, or the level from which it can be bought.
    readonly Column _lockPanel = new() { Gap = 6, Align = new(.5f) };
    readonly Label _lockText = Lettering.Outlined("", 32).Centred();
    readonly BlockButton _buyButton = new(Tone.Leaf) { FontSize = 38, IgnoresDoubleClicks = true };
    readonly Row _levelPanel = new()
    {
        Gap = 14,
        Align = new(.5f),
        Padding = new(0, 0, 0, 8),
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 8) }]
    };
    readonly Label _levelRequired = Lettering.Plain("", 32, Palette.Mocha);

    /// <summary>The crates that the current drag has already touched.</summary>
    readonly HashSet<CargoNeedItemView> _swept = [];

    Task _loading = Task.CompletedTask;
    Vector2 _lastGatherDragPoint;

    /// <summary>Whether the player has bought a ship since the screen was opened. The next ship is then hidden if it requires a higher level.</summary>
    bool _shipBought;

    /// <summary>Whether the purchase of a ship is running. A ship that appears meanwhile was just bought, and is shown with an animation.</summary>
    bool _buyAnimation;

    public CargoportScreen() : base(new(-122, -32), isVeiled: false)
    {
        _ships = new(() => new CargoportShipView(this)) { container = new Panel() };
        // With this width, no text has more than two lines. A third line would cover the flag of the first ship.
        _words.Rect.PreferredWidth = 420;
        _buyButton.Clicked = () => this.PayOnce(BuyNextShip).Forget();
        _levelPanel.Add(Icons.Inline("lock", 72), _levelRequired);
        _lockPanel.Add(_lockText, _buyButton.Sized(320, 96), _levelPanel.Sized(300, 96));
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

    /// <summary>The tooltip for loading a crate.</summary>
    public CargoNeedItemTooltipView ToolTip { get; } = new();

    public IEnumerable<CargoportShipView> Ships => _ships.Elements;

    /// <summary>The button that buys the next ship.</summary>
    public BlockButton BuyButton => _buyButton;

    /// <summary>Whether a crate is being loaded, so that no other crate can be loaded or unloaded.</summary>
    public bool IsLoading { get; set; }

    public bool IsSpeedupAdsAvailable =>
        Module.IsSpeedupAdvertisementAvailable && CargoportConfig.Instance.speedupAdvertisementData.CanShow() && !TutorialSystem.active;

    /// <summary>The awards that the player has taken from all ships, but for which no request was sent yet. The barn must have space for them.</summary>
    public IEnumerable<ItemStack> LockedItems => Ships.SelectMany(ship => ship.LockedItems);

    static Cargoport Module => Cargoport.InstanceReadonly;

    internal static PortEntityBehaviour? Port => GameScenePlayerCity.Get()?.GetSlot<PortEntityBehaviour>();

    /// <summary>Whether the next ship is shown, with its price or the requirement for it.</summary>
    bool IsShipOffered => Module.CanHaveMore && (!_shipBought || Module.CanBuy);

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

    void IPointerDragBegin.OnPointerDragBegin(PointerEvent e)
    {
        _swept.Clear();
        _lastGatherDragPoint = e.PressPosition;
    }

    void IPointerDrag.OnPointerDrag(PointerEvent e) => Sweep(e.Position);

    void IPointerDragEnd.OnPointerDragEnd(PointerEvent e) => Sweep(e.Position);

    /// <summary>Sends a request for the awards that the player has taken, as soon as the pointer is released.</summary>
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
        var tale = Module.CanBuy ? cost.GetRequirement()?.GetRequirementByType(Requirement.Type.Tale) : null;
        bool canBuy = Module.CanBuy && tale == null;
        _lockText.Localized(!Module.CanBuy ? LockLevel : tale == null ? BuyShip : LockTale[cost.requiredTale.ToVariant()!.caption]);
        _buyButton.Object.Active = canBuy;
        _levelPanel.Object.Active = !canBuy;
        _levelRequired.Localized(Module.CanBuy ? null : GlobalKeys.LevelNumber[Module.GetNextUnlockLevel()]);
        _buyButton.ShowCost(cost.cost);
    }

    async Task<bool> BuyNextShip()
    {
        // The next ship is hidden during the purchase, too.
        _shipBought = true;
        _buyAnimation = true;
        bool isBought = false;
        try
        {
            var cost = Module.GetNextShipCost().cost;
            isBought = await UserGlobal.SendRequestIfEnough(cost, new Cargoport.BuyNextShipRequest(), LocationType.Cargo,
                onRequestReady: () => DropSystem.FlyPayment(cost, _buyButton.Rect.ScreenAt(.5f, .5f), this));
            return isBought;
        }
        finally
        {
            _shipBought = isBought;
            _buyAnimation = false;
        }
    }

    /// <summary>Unloads or loads all crates between the last position of the pointer and the current one.</summary>
    void Sweep(Vector2 point)
    {
        var from = _lastGatherDragPoint;
        _lastGatherDragPoint = point;
        if (Locked)
            return;
        float step = CargoportShipView.CrateWidth / 2 * Object.Get<Canvas>()!.ScaleFactor;
        foreach (var crate in GUIUtils.GetElementsInSegment<CargoRewardItem>(from, point, step).Distinct().ToArray())
            if (crate.Reward.Ship.CanCollect(crate.Reward.SlotId) && !TakeSwept(crate))
                return;
        foreach (var crate in GUIUtils.GetElementsInSegment<CargoNeedItemView>(from, point, step).Distinct().ToArray())
            if (_swept.Add(crate))
            {
                _loading = LoadNext(_loading, crate);
                _loading.Forget();
            }
    }

    /// <summary>Takes an award during a drag if the barn has space. Otherwise, sends a request for the awards taken so far, and offers more space.</summary>
    /// <returns>Whether the award was taken.</returns>
    bool TakeSwept(CargoRewardItem crate)
    {
        ItemStack[] taken = [.. LockedItems, crate.Reward.Stack];
        if (Inventory.InstanceReadonly.EnoughStorageLimit(taken))
        {
            crate.Reward.Ship.Mark(crate);
            return true;
        }
        CollectItems().Forget();
        UserGlobal.EnsureEnoughStorageSpace(taken, LocationType.Cargo).Forget();
        return false;
    }

    /// <summary>Waits until the previous crate is loaded or has failed to load, then loads this one.</summary>
    static async Task LoadNext(Task before, CargoNeedItemView crate)
    {
        await before.Settled();
        await crate.Object.GetAbove<CargoportShipView>()!.LoadSwept(crate);
    }

    async Task CollectItems()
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
