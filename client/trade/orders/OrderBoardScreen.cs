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

    readonly OrderSlots _slots;
    readonly OrderPaper _paper = new(Deliver);
    readonly OrderSelection _selection = new();
    readonly OrderDelivery _delivery;
    readonly ScooterCountdown _countdown;
    readonly SkinButton _skinButton = new();

    /// <summary>Whether the player has opened the board to see one particular order.</summary>
    bool _isForOne;

    public OrderBoardScreen() : base(Orders, StallWindow.Orders)
    {
        _slots = new(Choose, index => Speedup(index).Forget());
        _delivery = new(this, _selection);
        _countdown = new(CollectButton);
        CollectButton.Clicked = () => _delivery.Collect().Forget();
        DeleteButton.Clicked = () => Remove().Forget();
        Content.Add(new Row { Gap = 26, Stretches = true, Children = [_slots.container, _paper.Sized(532)] }.In(Anchor.Fill, new(22, 0, 22, 24)));
        Body.Add(_skinButton.Sized(210, 66).In(Anchor.TopLeft, new(32, 10, 0, 0)));
        SubscribeWhenActive(Refresh).To<Orderboard>().To<Inventory>().To<Perks>();
        FollowWhileEnabled(() => VornSchedule.EachSecond(Tick));
    }

    public override ScreenType screenType => ScreenType.Orderboard;

    public OrderDetailsView Details => _paper.Details;

    public SimpleList RequiredList => Details.RequiredList;

    public BlockButton CollectButton => _paper.CollectButton;

    /// <summary>The button that removes the selected order, so that another one takes its place after a while.</summary>
    public RoundButton DeleteButton => _paper.DeleteButton;

    /// <summary>The views of all slots, by their index on the board.</summary>
    public IEnumerable<OrderItemView> GetAllOrders => _slots.Elements.Select(slot => slot.View);

    public IEnumerable<OrderItemView> GetReadyOrders => GetAllOrders.Where(view => view.Order is { IsCooldown: false, CanComplete: true });

    /// <summary>Whether the scooter drives the whole path of the next delivery, even if it then returns late. Otherwise, it may skip a part.</summary>
    /// <remarks>Reset when the board becomes the top screen. The tutorial about the first order then sets this, since its camera follows the scooter.</remarks>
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

    public void Choose(int index)
    {
        SoundConfig.C.orderboardChangeOrderEvent.PlayOnceInUI();
        if (index != _selection.orderId)
            _selection.Select(index);
        Refresh();
    }

    public void SetOrdersVisible(int count)
    {
        foreach (var (i, view) in GetAllOrders.Index())
            view.Object.Active = i < count;
    }

    /// <summary>Shows the selected order with its customer, and whether the scooter can deliver it now.</summary>
    internal void ShowDetails()
    {
        var order = _selection.Order;
        _paper.Show(order);
        if (order == null)
            return;
        _countdown.UpdateCollectTime();
        _selection.TrackView(order);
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
            StartTutorial();
        return base.OnActivate(push);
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
        _slots.Show(Board.orders, _selection.orderId);
        // In the tutorial about the first order, the player sees only that one.
        SetOrdersVisible(Tutorial.InstanceReadonly.InProgress(TutorialId.FirstStartOrder) ? 1 : _slots.itemsCount);
        // During a delivery, the player still sees the completed order with the customer's thanks.
        if (!_delivery.IsRunning)
            ShowDetails();
        // The order for this tutorial may have just appeared.
        if (active && !Locked)
            OrderboardDeleteMeTutorial.Start().Forget();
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
    void StartTutorial()
    {
        OrderboardDeleteMeTutorial.Start().Forget();
        // This tutorial can point at another order than the one that the player wanted to see.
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
