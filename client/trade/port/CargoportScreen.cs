using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Services;
using Corvane.Story;
using Corvane.Town;
using Corvane.Trade;

namespace Corvane.Gui.Trade;

/// <summary>The screen of the port, where the player loads and unloads ships and buys more of them. The other part handles the crates.</summary>
public sealed partial class CargoportScreen : PurseScreen, IScreenSetup, IBackButtonCustomHandler, IDropTargetProvider
{
    /// <summary>The height of the quay, and those of its planks if the crates are in one or in two rows, in UI units.</summary>
    const float Quay = 268, Deck = 122, DeepDeck = 236;

    /// <summary>The point of the river that is in the centre of the screen's background, relative to the port, in cells.</summary>
    /// <remarks>With this point and <see cref="ViewSize"/>, ships sail past both shores without touching them in windows of up to 16:9.</remarks>
    static readonly Vector2 ViewFromPort = new(-.9f, 4.8f);

    /// <summary>Half the height of the background, in world units.</summary>
    const float ViewSize = 4.15f;

    static readonly Lkey Header = "Harbour";
    static readonly Lkey Unload = "Back, and not a crate missing. Sweep over them.";
    static readonly Lkey LoadThem = "Sweep over the crates. What you have goes aboard.";
    static readonly Lkey WaitForGoods = "Empty crates don't sail. Bring what the labels say.";
    static readonly Lkey AllAway = "All out. The river brings them back. It always does.";

    // The titles of the next ship: above its price, the required level and the required tale.
    internal static readonly Lkey BuyShip = "One more ship";
    internal static readonly Lkey LockLevel = "One more ship";
    internal static readonly Lkey<LString> LockTale = "One more ship after the tale '[0]'";

    readonly StorageCount _storage = new();
    readonly ShapeImage _pier = new();
    readonly SimpleList<CargoportShipView, CargoportShipView.Data> _ships;
    readonly NextShipOffer _lockPanel;
    readonly Label _words = Lettering.Sentence("", 28);
    readonly SkinButton _skinButton = new();

    public CargoportScreen() : base(isVeiled: false)
    {
        _ships = new(() => new CargoportShipView(this));
        _lockPanel = new(this);
        // With this width, no text has more than two lines. A third line would cover the flag of the first ship.
        _words.Rect.PreferredWidth = 420;
        var captain = new Portrait(App.Assets.Get<Sprite>("eric"), Color.Hex(0x9CD3EE), 74);
        var hint = new Bubble(_words) { TailFrom = new(0, .5f), TailLength = 26, Padding = new(28, 20) };
        Body.Add(
            new TouchArea().In(Anchor.Fill),
            new Shade(),
            _pier.Sized(height: Quay).In(Anchor.FillBottom),
            _ships.container.In(Anchor.Fill),
            new Row { Gap = 24, Children = [captain, hint] }.In(Anchor.TopLeft, new(34, 150, 0, 0)),
            _lockPanel.Sized(360, 200).In(Anchor.BottomLeft with { Pivot = new(.5f, 0) }),
            new TitleBoard("", 48, 340).Localized(Header).In(Anchor.TopLeft, new(32, 22, 0, 0)),
            _storage.In(Anchor.TopRight, new(0, PurseTop, PurseRight + PurseWidth, 0)),
            _skinButton.Sized(210, 72).In(Anchor.TopRight, new(0, 124, 32, 0)),
            CreateCloseButton(),
            ToolTip);
        SubscribeWhenActive(Refresh).To<Cargoport>();
        SubscribeWhenActive(_lockPanel.UpdateView).To<Inventory>();
        Own(EventManager.Instance.AddHandler<TutorialSystem.Changed>(_ => _lockPanel.UpdateView()));
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Full;

    public override ScreenType screenType => ScreenType.Cargoport;

    public CargoNeedItemTooltipView ToolTip { get; } = new();

    public BlockButton BuyButton => _lockPanel.BuyButton;

    /// <summary>The player's ships from left to right, then the next ship if it is offered.</summary>
    public IEnumerable<CargoportShipView> Ships => _ships.Elements;

    public bool IsSpeedupAdsAvailable =>
        Module.IsSpeedupAdvertisementAvailable && CargoportConfig.Instance.speedupAdvertisementData.CanShow() && !TutorialSystem.active;

    static Cargoport Module => Cargoport.InstanceReadonly;

    internal static PortEntityBehaviour? Port => GameScenePlayerCity.Get()?.GetSlot<PortEntityBehaviour>();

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
        _lockPanel.Reset();
        Refresh();
        return Task.CompletedTask;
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

    /// <summary>Shows the current state of all ships. Only the ship that the player is just buying appears with an animation.</summary>
    public void Refresh()
    {
        var owned = Module.ships ?? [];
        var ships = owned.Select((ship, i) => new CargoportShipView.Data(ship, i, buyAnimation: _lockPanel.buyAnimation && i == owned.Length - 1));
        _ships.SetData(_lockPanel.HasShip ? ships.Append(new(null, owned.Length, Module.GetNextShipCost().cost)) : ships);
        ShowWords();
        _lockPanel.UpdateView();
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

    /// <summary>Gives each ship the same part of the screen's width. The offer is at the last ship.</summary>
    protected override void Arrange()
    {
        int count = _ships.itemsCount;
        if (count == 0)
            return;
        float width = ScreenWidth / count;
        bool hasTwoRows = false;
        foreach (var (index, ship) in Ships.Index())
            hasTwoRows |= ship.Arrange((index + .5f) * width, width);
        _pier.Shape = new PierShape(hasTwoRows ? DeepDeck : Deck);
        _lockPanel.Rect.Position = new((count - .5f) * width, 66);
    }

    static Lkey GetWords()
    {
        var ships = Module.ships ?? [];
        if (ships.Any(ship => ship is { IsFinish: true }))
            return Unload;
        // A ship without an order has nothing to load, so it counts as away.
        if (ships.All(ship => ship is null or { finishTime.IsActive: true }))
            return AllAway;
        return ships.Any(ship => ship is { NeedAction: true }) ? LoadThem : WaitForGoods;
    }
}
