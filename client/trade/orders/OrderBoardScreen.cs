using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Services;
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

    readonly Grid _slots = new()
    {
        CellSize = new(OrderItemView.Width, OrderItemView.Height),
        Gap = new(22),
        Columns = 3,
        Align = new(.5f, 1),
        Padding = new(20, 26),
        With = [new ShapeImage { Shape = new WellShape(Color.Hex(0xD9A871), Color.Hex(0xB9854F), 26) }]
    };
    readonly SkinButton _skinButton = new();
    readonly ScooterCountdown _countdown;
    readonly OrderDelivery _delivery;

    /// <summary>The index of the selected order on the board, or -1. Requests call this index the order's id, too. Kept while the screen is closed.</summary>
    int _orderId = -1;

    /// <summary>Whether analytics know that the player has seen the selected order.</summary>
    bool _viewOrderTracked;

    /// <summary>The number of slots that were waiting for their next order when the board was last updated.</summary>
    int _shownWaiting;

    /// <summary>Whether the screen was opened for one particular order. If so, a tutorial that points at another order doesn't start.</summary>
    bool _isForOne;

    /// <summary>The views of all slots, by their index on the board.</summary>
    OrderSlotView[] _views = [];

    public OrderBoardScreen() : base(Orders, StallWindow.Orders)
    {
        _delivery = new(this);
        CollectButton = new BlockButton(Tone.Leaf)
        {
            Icon = "scooter",
            FontSize = 40,
            IgnoresDoubleClicks = true,
            Clicked = () => _delivery.Collect().Forget()
        }.Localized(Deliver);
        _countdown = new(CollectButton);
        DeleteButton = new RoundButton(Tone.Milk, "delete", 46) { IgnoresDoubleClicks = true, Clicked = () => Remove().Forget() };
        // While the button for removing the order is hidden, the other one also uses its space.
        CollectButton.Rect.Grow = 1;
        var buttons = new Row { Gap = 24, Align = new(.5f), Children = [DeleteButton, CollectButton.Sized(height: 106)] };
        var paper = new Panel
        {
            With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 7) { HasShadow = false } }],
            Children = [Details.In(Anchor.Fill), buttons.Sized(height: 106).In(Anchor.FillBottom, new(26, 0, 26, 26))]
        };
        const float margin = 22, gap = 26, paperWidth = 532;
        var fillRight = new Anchor(new(1, 0), new(1, 1), new(1, .5f));
        Content.Add(
            _slots.In(Anchor.Fill, new(margin, 0, margin + paperWidth + gap, 24)),
            paper.Sized(paperWidth).In(fillRight, new(0, 0, margin, 24)));
        Body.Add(_skinButton.Sized(210, 66).In(Anchor.TopLeft, new(32, 10, 0, 0)));
        SubscribeWhenActive(Refresh).To<Orderboard>().To<Inventory>().To<Perks>();
        FollowWhileEnabled(() => VornSchedule.EachSecond(Tick));
    }

    public override ScreenType screenType => ScreenType.Orderboard;

    public BlockButton CollectButton { get; }

    public RoundButton DeleteButton { get; }

    /// <summary>Whether the scooter drives the whole path of the next delivery, even if it then returns late. Otherwise, it may skip a part.</summary>
    public bool ForceFullPathDelivery { get; set; }

    /// <summary>Returns the icon of the reward that belongs to the current tale. Null if the selected order has no such reward.</summary>
    public UIRect? GetTaleAwardView() => Details.FindReward(stack => GameSceneTales.Get()?.IsActiveTaleCost(stack) == true);

    /// <summary>The views of all orders, by their index on the board.</summary>
    public IEnumerable<OrderItemView> GetAllOrders => _views.Select(slot => slot.View);

    /// <summary>The views of the orders that the player can complete now.</summary>
    public IEnumerable<OrderItemView> GetReadyOrders => GetAllOrders.Where(view => view.Order is { IsCooldown: false, CanComplete: true });

    public OrderDetailsView Details { get; } = new();

    public SimpleList RequiredList => Details.RequiredList;

    static Orderboard Board => Orderboard.InstanceReadonly;

    /// <summary>The number of slots that are still waiting for their next order.</summary>
    static int Waiting => Board.orders.Count(order => order is { IsCooldown: true });

    internal int ChosenIndex => _orderId;

    /// <summary>The selected order. Null if none is selected, or if its slot is waiting for the next order.</summary>
    internal Order? Chosen => Board.orders.At(_orderId) is { IsCooldown: false } order ? order : null;

    /// <summary>Opens the board with the order that was selected last. If only other orders can be completed, one of them is selected.</summary>
    public Task Setup() => Open(Board.hasReadyOrder && Chosen is not { CanComplete: true } ? FindBest() : _orderId);

    /// <summary>Opens the board with the given order. Finds it by its number, because a response of the server can replace the object.</summary>
    public Task Setup(Order order) => Open(Array.FindIndex(Board.orders, other => other?.i == order.i), isForOne: true);

    /// <summary>Shows the first <paramref name="count"/> orders, and hides the others.</summary>
    public void SetOrdersVisible(int count)
    {
        for (int i = 0; i < _views.Length; i++)
            _views[i].View.Object.Active = i < count;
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
        {
            // Only one of these tutorials starts: the first that is due.
            OrderboardDeleteMeTutorial.Start().Forget();
            // This tutorial can point at another order than the one for which the screen was opened.
            if (!_isForOne)
                FirstOrderboardTutorial.Start().Forget();
            TalesOrderboardTutorial.Start().Forget();
        }
        return base.OnActivate(push);
    }

    Task Open(int index, bool isForOne = false)
    {
        _isForOne = isForOne;
        // Orders that have changed since the last visit appear without an animation.
        foreach (var slot in _views)
            slot.ForgetOrder();
        Select(index);
        _countdown.Begin();
        Refresh();
        return Task.CompletedTask;
    }

    void Select(int index)
    {
        _orderId = index;
        _viewOrderTracked = false;
    }

    /// <summary>Returns the index of an order that the player can complete, otherwise of any available order. -1 if there is none.</summary>
    static int FindBest()
    {
        int ready = Array.FindIndex(Board.orders, order => order is { IsCooldown: false, CanComplete: true });
        return ready >= 0 ? ready : Array.FindIndex(Board.orders, order => order is { IsCooldown: false });
    }

    void Refresh()
    {
        _shownWaiting = Waiting;
        if (Chosen == null)
            Select(FindBest());
        ShowSlots();
        if (!_delivery.IsRunning)
            ShowDetails();
        // OnActivate starts this tutorial, too, but its order can also appear while the board is open.
        if (active && !Locked)
            OrderboardDeleteMeTutorial.Start().Forget();
    }

    void ShowSlots()
    {
        int count = Math.Max(MinSlots, Board.orders.Length);
        if (_views.Length != count)
        {
            _slots.Object.DestroyChildren();
            _views = [.. Enumerable.Range(0, count).Select(i => new OrderSlotView(i, () => Choose(i), () => Speedup(i).Forget()))];
            _slots.Add(_views);
        }
        for (int i = 0; i < count; i++)
            _views[i].Show(Board.orders.At(i), i == _orderId);
        // In the first tutorial, the player sees only one order.
        SetOrdersVisible(Tutorial.InstanceReadonly.InProgress(TutorialId.FirstStartOrder) ? 1 : count);
    }

    internal void ShowDetails()
    {
        var order = Chosen;
        Details.Show(order);
        CollectButton.Object.Active = order != null;
        DeleteButton.Object.Active = order != null && Board.CanRemove;
        if (order == null)
            return;
        // Missing items don't disable the button, because the player can buy them.
        CollectButton.Tone = order.CanComplete ? Tone.Leaf : Tone.Milk;
        _countdown.UpdateCollectTime();
        if (!_viewOrderTracked)
            AnalyticsEvent.ViewOrder(order).ClientTrack();
        _viewOrderTracked = true;
    }

    /// <summary>Updates times and prices every second. Also shows new orders, since the profile doesn't change when their waiting time is over.</summary>
    void Tick()
    {
        if (Waiting != _shownWaiting)
        {
            Refresh();
            return;
        }
        foreach (var view in GetAllOrders)
            view.UpdateSpeedupCost();
        if (!_delivery.IsRunning)
            _countdown.UpdateCollectTime();
    }

    public void Choose(int index)
    {
        SoundConfig.C.orderboardChangeOrderEvent.PlayOnceInUI();
        if (index != _orderId)
            Select(index);
        Refresh();
    }

    async Task Remove()
    {
        if (Locked || Chosen == null)
            return;
        using var busy = Lock();
        SoundConfig.C.orderboardRemoveOrderEvent.PlayOnceInUI();
        await new Orderboard.RemoveOrderRequest { orderId = _orderId };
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
