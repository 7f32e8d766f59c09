using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Spending;
using Corvane.Story;
using Corvane.Town;
using Corvane.Trade;
using Corvane.Tutorials;

namespace Corvane.Gui.Trade;

/// <summary>The screen of the order board: all orders on the left, the selected one with its customer on the right.</summary>
/// <remarks>The developer panel is in <c>OrderBoardScreen.Debug.cs</c>.</remarks>
public sealed partial class OrderBoardScreen : StallScreen, IScreenSetup, IScreenSetup<Order>
{
    static readonly Lkey Orders = "Orders";
    static readonly Lkey Deliver = "Deliver";

    /// <summary>The minimum number of slots on the board. Some of them stay empty at first.</summary>
    const int MinSlots = 9;

    readonly SimpleList<OrderSlotView, OrderSlotView.Data> _slots;
    readonly OrderSelection _selection = new();
    readonly OrderDelivery _delivery;
    readonly ScooterCountdown _countdown;
    readonly SkinButton _skinButton = new();

    /// <summary>Whether the screen was opened for one particular order. If so, a tutorial that points at another order doesn't start.</summary>
    bool _isForOne;

    public OrderBoardScreen() : base(Orders, StallWindow.Orders)
    {
        _slots = new(() => new OrderSlotView(Choose, index => Speedup(index).Forget())) { container = CreateSlotGrid() };
        _delivery = new(this, _selection);
        _countdown = new(CollectButton);
        CollectButton.Clicked = () => _delivery.Collect().Forget();
        DeleteButton.Clicked = () => Remove().Forget();
        Content.Add(new Row { Gap = 26, Stretches = true, Children = [_slots.container, CreatePaper().Sized(532)] }.In(Anchor.Fill, new(22, 0, 22, 24)));
        Body.Add(_skinButton.Sized(210, 66).In(Anchor.TopLeft, new(32, 10, 0, 0)));
        SubscribeWhenActive(Refresh).To<Orderboard>().To<Inventory>().To<Perks>();
        FollowWhileEnabled(() => VornSchedule.EachSecond(Tick));
    }

    public override ScreenType screenType => ScreenType.Orderboard;

    public OrderDetailsView Details { get; } = new();

    public SimpleList RequiredList => Details.RequiredList;

    /// <summary>The button that completes the selected order.</summary>
    public BlockButton CollectButton { get; } = new BlockButton(Tone.Leaf) { Icon = "scooter", FontSize = 40, IgnoresDoubleClicks = true }.Localized(Deliver);

    /// <summary>The button that removes the selected order, so that another one takes its place after a while.</summary>
    public RoundButton DeleteButton { get; } = new(Tone.Milk, "delete", 46) { IgnoresDoubleClicks = true };

    /// <summary>The views of all slots, by their index on the board.</summary>
    public IEnumerable<OrderItemView> GetAllOrders => _slots.Elements.Select(slot => slot.View);

    public IEnumerable<OrderItemView> GetReadyOrders => GetAllOrders.Where(view => view.Order is { IsCooldown: false, CanComplete: true });

    /// <summary>Whether the scooter drives the whole path of the next delivery, even if it then returns late. Otherwise, it may skip a part.</summary>
    /// <remarks>The first tutorial sets this after it has opened the board, because the camera then follows the scooter.</remarks>
    public bool ForceFullPathDelivery { get; set; }

    static Orderboard Board => Orderboard.InstanceReadonly;

    /// <summary>Returns the icon of the reward that belongs to the current tale. Null if the selected order has no such reward.</summary>
    public UIRect? GetTaleAwardView() => Details.FindReward(stack => GameSceneTales.Get()?.IsActiveTaleCost(stack) == true);

    /// <summary>Opens the board with the order that was selected last. If only other orders can be completed, one of them is selected.</summary>
    public Task Setup()
    {
        bool isAnotherReady = Board.hasReadyOrder && _selection.Order is not { CanComplete: true };
        return Open(isAnotherReady ? OrderSelection.FindBest() : _selection.orderId, isForOne: false);
    }

    /// <summary>Opens the board with the given order. Finds it by its number, because a response of the server can replace the object.</summary>
    public Task Setup(Order order) => Open(Array.FindIndex(Board.orders, other => other?.i == order.i), isForOne: true);

    /// <summary>Selects the order with this index on the board.</summary>
    public void Choose(int index)
    {
        SoundConfig.C.orderboardChangeOrderEvent.PlayOnceInUI();
        if (index != _selection.orderId)
            _selection.Select(index);
        Refresh();
    }

    /// <summary>Shows the first <paramref name="count"/> orders, and hides the others.</summary>
    public void SetOrdersVisible(int count)
    {
        foreach (var (i, view) in GetAllOrders.Index())
            view.Object.Active = i < count;
    }

    protected override void OnOpening()
    {
        if (GameScenePlayerCity.Get()?.GetSlot<OrderboardEntityBehaviour>() is { } board)
        {
            board.slotData.sounds?.dialogEvent?.PlayOnceInDefault();
            _skinButton.Setup(board);
        }
    }

    protected internal override Task OnActivate(bool push)
    {
        ForceFullPathDelivery = false;
        if (push)
            StartTutorial(hasOpened: true);
        return base.OnActivate(push);
    }

    static Grid CreateSlotGrid() => new()
    {
        CellSize = new(OrderItemView.Width, OrderItemView.Height),
        Gap = new(22),
        Columns = 3,
        Align = new(.5f, 1),
        Padding = new(20, 26),
        With = [new ShapeImage { Shape = new WellShape(Color.Hex(0xD9A871), Color.Hex(0xB9854F), 26) }],
        Rect = { Grow = 1 }
    };

    /// <summary>Creates the sheet of paper with the selected order and the buttons for it.</summary>
    Panel CreatePaper()
    {
        // While the button for removing the order is hidden, the other one also uses its space.
        CollectButton.Rect.Grow = 1;
        var buttons = new Row { Gap = 24, Align = new(.5f), Children = [DeleteButton, CollectButton.Sized(height: 106)] };
        return new()
        {
            With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 7) { HasShadow = false } }],
            Children = [Details.In(Anchor.Fill), buttons.Sized(height: 106).In(Anchor.FillBottom, new(26, 0, 26, 26))]
        };
    }

    Task Open(int index, bool isForOne)
    {
        _isForOne = isForOne;
        // Orders that have changed since the last visit appear without an animation.
        foreach (var slot in _slots.Elements)
            slot.ForgetOrder();
        _selection.Select(index);
        _countdown.Begin();
        Refresh();
        return Task.CompletedTask;
    }

    /// <summary>Shows the current orders. If the selected one isn't available any more, selects another.</summary>
    void Refresh()
    {
        if (_selection.Order == null)
            _selection.Select(OrderSelection.FindBest());
        ShowSlots();
        // During a delivery, the player still sees the completed order with the customer's thanks.
        if (!_delivery.IsRunning)
            ShowDetails();
        if (active && !Locked)
            StartTutorial(hasOpened: false);
    }

    void ShowSlots()
    {
        int count = Math.Max(MinSlots, Board.orders.Length);
        _slots.SetData(Enumerable.Range(0, count).Select(i => new OrderSlotView.Data(Board.orders.At(i), i, IsChosen: i == _selection.orderId)));
        // In the first tutorial, the player sees only one order.
        SetOrdersVisible(Tutorial.InstanceReadonly.InProgress(TutorialId.FirstStartOrder) ? 1 : count);
    }

    /// <summary>Shows the selected order and its buttons.</summary>
    internal void ShowDetails()
    {
        var order = _selection.Order;
        Details.Show(order);
        CollectButton.Object.Active = order != null;
        DeleteButton.Object.Active = order != null && Board.CanRemove;
        if (order == null)
            return;
        // Missing items don't disable the button, because the player can buy them.
        CollectButton.Tone = order.CanComplete ? Tone.Leaf : Tone.Milk;
        _countdown.UpdateCollectTime();
        _selection.TrackView(order);
    }

    /// <summary>Updates times and prices every second. Also shows new orders, since the profile doesn't change when their waiting time is over.</summary>
    void Tick()
    {
        if (GetAllOrders.Any(view => view.IsOutdated))
        {
            Refresh();
            return;
        }
        foreach (var view in GetAllOrders)
            view.UpdateSpeedupCost();
        if (!_delivery.IsRunning)
            _countdown.UpdateCollectTime();
    }

    /// <summary>Starts the first of these tutorials that is due. Only one can run at a time, so the others then don't start.</summary>
    /// <param name="hasOpened">Whether the player has just opened the board. Otherwise, its orders may have changed.</param>
    void StartTutorial(bool hasOpened)
    {
        OrderboardDeleteMeTutorial.Start().Forget();
        if (!hasOpened)
            return;
        // This tutorial can point at another order than the one for which the screen was opened.
        if (!_isForOne)
            FirstOrderboardTutorial.Start().Forget();
        TalesOrderboardTutorial.Start().Forget();
    }

    async Task Remove()
    {
        if (Locked || _selection.Order == null)
            return;
        using var busy = Lock();
        SoundConfig.C.orderboardRemoveOrderEvent.PlayOnceInUI();
        await new Orderboard.RemoveOrderRequest { orderId = _selection.orderId };
    }

    async Task Speedup(int index)
    {
        if (Locked || Board.orders.At(index) is not { IsCooldown: true } order)
            return;
        using var busy = Lock();
        int cash = SharedUtils.GetSpeedupCashCost(order.activeTime);
        await UserGlobal.SendRequestIfEnough(
            cash, new Orderboard.SpeedupOrderRequest { orderId = index, cash = cash }, LocationType.Orderboard, order.activeTime);
    }
}
