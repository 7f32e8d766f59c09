using Corvane.Gui.Town;
using Corvane.Services;
using Corvane.Story;
using Corvane.Town;
using Corvane.Trade;

namespace Corvane.Gui.Trade;

/// <summary>The screen of the port, where the player loads and unloads ships and buys more of them.</summary>
/// <remarks>The other parts contain the captain with his hints, and the crates.</remarks>
public sealed partial class CargoportScreen : GoodsScreen, IScreenSetup, IBackButtonCustomHandler
{
    /// <summary>The height of the quay, and those of its planks if the crates are in one or in two rows, in UI units.</summary>
    const float Quay = 268, Deck = 122, DeepDeck = 236;

    static readonly Lkey Header = "Harbour";

    // The titles of the next ship: above its price, the required level and the required tale. Each is a text of its own, so translations can differ.
    internal static readonly Lkey BuyShip = "One more ship";
    internal static readonly Lkey LockLevel = "One more ship";
    internal static readonly Lkey<LString> LockTale = "One more ship after the tale '[0]'";

    readonly ShapeImage _pier = new();
    readonly SimpleList<CargoportShipView, CargoportShipView.Data> _ships;
    readonly NextShipOffer _lockPanel;
    readonly SkinButton _skinButton = new();

    public CargoportScreen() : base(isVeiled: false)
    {
        _ships = new(() => new CargoportShipView(this));
        _lockPanel = new(this);
        Body.Add(
            new TouchArea().In(Anchor.Fill),
            new Shade(),
            _pier.Sized(height: Quay).In(Anchor.FillBottom),
            _ships.container.In(Anchor.Fill),
            CreateCaptain().In(Anchor.TopLeft, new(34, 150, 0, 0)),
            _lockPanel.Sized(360, 200),
            new TitleBoard("", 48, 340).Localized(Header).In(Anchor.TopLeft, new(32, 22, 0, 0)),
            Barn,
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

    public bool HandleBackClick()
    {
        SoundConfig.C.defaultButtonClick.PlayOnceInUI();
        if (ToolTip.Object.Active)
            ToolTip.Close();
        else
            Close();
        return true;
    }

    /// <summary>Shows the current state of all ships. A ship that was just bought or that returns appears with an animation.</summary>
    public void Refresh()
    {
        _ships.SetData(GetShips());
        ShowWords();
        _lockPanel.UpdateView();
        Arrange();
    }

    /// <summary>Takes the picture for the background: the river near the port, without the ships there.</summary>
    protected internal override RenderTarget CaptureWorld()
    {
        if (Port is not { } port)
            return base.CaptureWorld();
        // With these values, ships sail past both shores without touching them in windows of up to 16:9.
        return RiverPhoto.Take(port.position + new Vector2(-.9f, 4.8f), size: 4.15f, port.SkinGroupViews.Select(berth => berth.Object));
    }

    IEnumerable<CargoportShipView.Data> GetShips()
    {
        var owned = Module.ships ?? [];
        var ships = owned.Select((ship, i) => new CargoportShipView.Data(ship, i, buyAnimation: _lockPanel.buyAnimation && i == owned.Length - 1));
        return _lockPanel.HasShip ? ships.Append(new(ship: null, owned.Length, Module.GetNextShipCost().cost)) : ships;
    }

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
        _lockPanel.OnFloor((count - .5f) * width, 66);
    }
}
