using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Spending;
using Corvane.Story;
using Corvane.Streets;
using Corvane.Town;
using Corvane.Trade;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Gui.Trade;

/// <summary>The notes of the townspeople at the left, the chosen one with who wrote it at the right.</summary>
public sealed partial class OrderBoardScreen : StallScreen, IScreenSetup, IScreenSetup<Order>
{
    static readonly Lkey Orders = "Orders";
    static readonly Lkey Deliver = "Deliver";

    /// <summary>Seconds in which the player sees whoever was served.</summary>
    const float ThanksTime = .9f;

    /// <summary>That there is room for on the board. Some fill only later.</summary>
    const int Places = 9;

    readonly Panel _notes = new() { With = [new Grid { CellSize = new(312, 222), Gap = new(22, 22), Columns = 3, Align = new(.5f, 1), Padding = new(20, 26) }] };
    readonly OrderDetailsView _details = new();
    readonly SkinButton _skinButton = new() { Rect = { Anchor = Anchor.TopLeft, Position = new(32, -10), Size = new(210, 66) } };

    /// <summary>The chosen place. It stays from one opening to the next.</summary>
    int _orderId = -1;

    int _waiting;
    bool _viewOrderTracked, _wasPassed;

    /// <summary>The player wants to see just the chosen note.</summary>
    bool _isForOne;

    /// <summary>The chosen note is on its way. Until the screen has closed, it is still shown in full.</summary>
    bool _isServed;

    Tween? _collectBtnTween;

    /// <summary>The notes as they hang, by place. The chosen one is where goods leave from.</summary>
    OrderItemView[] _views = [];

    Order?[] _hanging = [];

    /// <summary>What the notes show. Most changes of the wallet don't concern them.</summary>
    OrderItemView.Look[] _looks = [];

    public OrderBoardScreen() : base(Orders, StallWindow.Orders)
    {
        _notes.Object.Add(new ShapeImage { Shape = new WellShape(Color.Hex(0xD9A871), Color.Hex(0xB9854F), 26) });
        _notes.Rect.Anchor = Anchor.Fill;
        _notes.Rect.Margins = new(22, 0, 580, 24);
        CollectButton = new BlockButton(Tone.Leaf) { Icon = "scooter", FontSize = 40, IgnoresDoubleClicks = true, Clicked = () => Collect().Forget(), Rect = { Anchor = Anchor.FillBottom, Size = new(0, 106) } }.Localized(Deliver);
        DeleteButton = new RoundButton(Tone.Milk, "delete", 46) { IgnoresDoubleClicks = true, Clicked = () => Remove().Forget(), Rect = { Anchor = Anchor.BottomLeft, Position = new(26, 30) } };
        var paper = new Panel
        {
            With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 7) { HasShadow = false } }],
            Rect = { AnchorMin = new(1, 0), AnchorMax = new(1, 1), Pivot = new(1, .5f), Margins = new(0, 0, 22, 24), Size = new(532, -24) },
            Children = [_details, CollectButton, DeleteButton],
        };
        Content.Add(_notes, paper);
        Body.Add(_skinButton);
        SubscribeWhenActive(Refresh).To<Orderboard>().To<Inventory>().To<Perks>();
    }

    public override ScreenType screenType => ScreenType.Orderboard;

    /// <summary>Hands in what the chosen note asks for.</summary>
    public BlockButton CollectButton { get; }

    /// <summary>Throws the chosen note away.</summary>
    public RoundButton DeleteButton { get; }

    /// <summary>The scooter drives all of the next way, also where it is too long for the time.</summary>
    public bool ForceFullPathDelivery { get; set; }

    /// <summary>What the chosen note brings for the running tale. Null: nothing.</summary>
    public UIRect? GetTaleAwardView() => _details.FindReward(stack => GameSceneTales.Get()?.IsActiveTaleCost(stack) == true);

    /// <summary>By their places on the board.</summary>
    public IEnumerable<OrderItemView> GetAllOrders => _views;

    /// <summary>What can be handed in.</summary>
    public IEnumerable<OrderItemView> GetReadyOrders => _views.Where(view => view.Order is { IsCooldown: false, CanComplete: true });

    /// <summary>The chosen note in full.</summary>
    public OrderDetailsView Details => _details;

    /// <summary>What the chosen note asks for.</summary>
    public SimpleList RequiredList => _details.RequiredList;

    static Orderboard Board => Orderboard.InstanceReadonly;

    /// <summary>Places whose next order is still to come.</summary>
    static int Waiting => Board.orders.Count(order => order is { IsCooldown: true });

    Order? Chosen => Board.orders.At(_orderId) is { IsCooldown: false } order ? order : null;

    /// <summary>Opens it with the note that was chosen last, unless only others can be handed in.</summary>
    public Task Setup() => Open(Board.hasReadyOrder && Chosen is not { CanComplete: true } ? FindBest() : _orderId);

    /// <summary>Opens it with that note.</summary>
    public Task Setup(Order order)
    {
        int place = Array.IndexOf(Board.orders, order);
        // The server may have sent the board anew.
        return Open(place >= 0 ? place : Array.FindIndex(Board.orders, other => other?.i == order.i), isForOne: true);
    }

    /// <summary>Hides all notes but the first ones.</summary>
    public void SetOrdersVisible(int count)
    {
        for (int i = 0; i < _views.Length; i++)
            _views[i].Object.Active = i < count;
    }

    protected internal override Task OnOpen()
    {
        if (GameScenePlayerCity.Get()?.GetSlot<OrderboardEntityBehaviour>() is { } board)
        {
            board.slotData.sounds?.dialogEvent?.PlayOnceInDefault();
            _skinButton.Setup(board);
        }
        return base.OnOpen();
    }

    protected internal override Task OnActivate(bool push)
    {
        ForceFullPathDelivery = false;
        if (push)
        {
            OrderboardDeleteMeTutorial.Start().Forget();
            // It may point at another note.
            if (!_isForOne)
                FirstOrderboardTutorial.Start().Forget();
            TalesOrderboardTutorial.Start().Forget();
        }
        return base.OnActivate(push);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(VornSchedule.EachSecond(Tick));
    }

    Task Open(int place, bool isForOne = false)
    {
        _isForOne = isForOne;
        _hanging = [];
        _orderId = place;
        _viewOrderTracked = false;
        _wasPassed = Board.collectTime.Passed;
        Refresh();
        return Task.CompletedTask;
    }

    /// <summary>What can be handed in comes first.</summary>
    static int FindBest()
    {
        int ready = Array.FindIndex(Board.orders, order => order is { IsCooldown: false, CanComplete: true });
        return ready >= 0 ? ready : Array.FindIndex(Board.orders, order => order is { IsCooldown: false });
    }

    void Refresh()
    {
        _waiting = Waiting;
        if (Chosen == null)
        {
            _orderId = FindBest();
            _viewOrderTracked = false;
        }
        ShowNotes();
        if (!_isServed)
            ShowDetails();
        if (active && !Locked)
            OrderboardDeleteMeTutorial.Start().Forget();
    }

    /// <summary>Where an order was delivered or thrown away, its note shrinks, and the next one pops in.</summary>
    void ShowNotes()
    {
        var before = _hanging;
        _hanging = [.. Board.orders];
        int count = Math.Max(Places, Board.orders.Length);
        if (_views.Length != count)
        {
            _notes.Object.DestroyChildren();
            (_views, _looks) = (new OrderItemView[count], new OrderItemView.Look[count]);
            for (int i = 0; i < count; i++)
                _notes.Object.AddChild(new Panel());
        }
        for (int i = 0; i < count; i++)
        {
            var look = OrderItemView.Look.Of(_hanging.At(i), i == _orderId);
            if (_views[i] != null && look == _looks[i])
                continue;
            int index = i;
            var place = _notes.Object.Children[i];
            place.DestroyChildren();
            _looks[i] = look;
            _views[i] = place.AddChild(new OrderItemView(_hanging.At(i), i, i == _orderId, () => Choose(index), () => Speedup(index).Forget()));
            _views[i].UpdateSpeedupCost();
            if (before.At(i) is { } old && old.i != _hanging.At(i)?.i)
                _views[i].Replace(place.AddChild(new OrderItemView(old, i, i == _orderId)));
        }
        // Whoever learns to serve an order sees only that one.
        SetOrdersVisible(Tutorial.InstanceReadonly.InProgress(TutorialId.FirstStartOrder) ? 1 : count);
    }

    void ShowDetails()
    {
        var order = Chosen;
        _details.Show(order);
        CollectButton.Object.Active = order != null;
        DeleteButton.Object.Active = order != null && Board.CanRemove;
        // It takes the room of the other button when there is none.
        CollectButton.Rect.Margins = new(DeleteButton.Object.Active ? 142 : 26, 0, 26, 26);
        if (order == null)
            return;
        // What is missing can be bought, so it can always be pressed.
        CollectButton.Tone = order.CanComplete ? Tone.Leaf : Tone.Milk;
        UpdateCollectTime();
        if (!_viewOrderTracked)
            AnalyticsEvent.ViewOrder(order).ClientTrack();
        _viewOrderTracked = true;
    }

    /// <summary>Nothing in the profile changes when a wait is over.</summary>
    void Tick()
    {
        if (Waiting != _waiting)
        {
            Refresh();
            return;
        }
        foreach (var view in _views)
            view.UpdateSpeedupCost();
        UpdateCollectTime();
    }

    /// <summary>The scooter may still be out with the last order.</summary>
    void UpdateCollectTime()
    {
        if (_isServed)
            return;
        bool isPassed = Board.collectTime.Passed;
        CollectButton.Interactable = isPassed;
        CollectButton.Price = isPassed ? "" : Board.collectTime.TimeLeft.GetFormatter().Countdown;
        if (isPassed && !_wasPassed)
        {
            _collectBtnTween?.Complete();
            _collectBtnTween = CollectButton.Object.ScaleTo(1.07f, .25f, Ease.InOutBack).InRealTime().Repeat(2, backAndForth: true);
        }
        _wasPassed = isPassed;
    }

    /// <summary>Shows the note at that place.</summary>
    public void Choose(int index)
    {
        SoundConfig.C.orderboardChangeOrderEvent.PlayOnceInUI();
        _viewOrderTracked &= index == _orderId;
        _orderId = index;
        Refresh();
    }

    /// <summary>Hands in what is asked for, once there is enough of it.</summary>
    async Task Collect()
    {
        if (Locked || Chosen is not { } order || !Board.collectTime.Passed)
            return;
        using var busy = Lock();
        var rewards = OrderDetailsView.GetRewards(order);
        if (!await UserGlobal.EnsureEnough(order.required, LocationType.Orderboard) || !await UserGlobal.EnsureEnoughStorageSpace(rewards, LocationType.Orderboard))
            return;
        // Time has passed while the player made up their mind.
        if (Chosen?.i != order.i || !Board.collectTime.Passed)
            return;
        _isServed = true;
        try
        {
            await Send(order);
        }
        finally
        {
            _isServed = false;
            if (active)
                ShowDetails();
        }
        if (Board.completed > 1 && !Inventory.InstanceReadonly.AvailableLevelUp)
            GameSceneFarmDog.Get()?.TryStartDogQuest();
    }

    /// <summary>The screen makes room for the scooter that brings it, and for the rewards.</summary>
    async Task Send(Order order)
    {
        order.required.PlaySpendResources();
        SoundConfig.C.orderboardApplyOrderEvent.PlayOnceInUI();
        _details.Stamp();
        DropSystem.Fly(order.required, _views[_orderId].Rect.ScreenAt(.5f, .5f), CollectButton.Rect.ScreenAt(.8f, .5f), this);
        if (order.character is { } receiver && GameScenePlayerCity.Get()?.GetSlot(receiver.building) is { } house)
            GameSceneDelivery.Get()?.DeliverTo(house, Timestamp.Now + Board.cooldown, ForceFullPathDelivery).Forget();
        var response = await new Orderboard.CollectOrderRequest { orderId = _orderId, required = order.required };
        using (new FakeStack([.. response.rewards ?? []]).Fly())
        {
            await Wait.RealSeconds(MathF.Max(ThanksTime, DropSystem.GetDropTime(order.required.Length)));
            await ScreenController.Instance.PopScreen(this);
            DropSystem.Drop(response.rewards ?? [], WorldController.Instance!.CameraController.WorldFocus);
        }
    }

    async Task Remove()
    {
        if (Locked || Chosen == null)
            return;
        using var busy = Lock();
        SoundConfig.C.orderboardRemoveOrderEvent.PlayOnceInUI();
        await new Orderboard.RemoveOrderRequest { orderId = _orderId };
    }

    async Task Speedup(int place)
    {
        if (Locked || Board.orders.At(place) is not { IsCooldown: true } order)
            return;
        using var busy = Lock();
        int cash = SharedUtils.GetSpeedupCashCost(order.activeTime);
        await UserGlobal.SendRequestIfEnough(cash, new Orderboard.SpeedupOrderRequest { orderId = place, cash = cash }, LocationType.Orderboard, order.activeTime);
    }
}
