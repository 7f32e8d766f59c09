using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Streets;
using Corvane.Town;

namespace Corvane.Gui.Trade;

/// <summary>The notes of the townspeople at the left, the chosen one with who wrote it at the right.</summary>
public sealed class OrderBoardScreen : StallScreen, IScreenSetup, IScreenSetup<Order>
{
    static readonly Lkey Orders = "Orders";
    static readonly Lkey YouGet = "You get";
    static readonly Lkey Deliver = "Deliver";

    /// <summary>That there is room for on the board. Some fill only later.</summary>
    const int Places = 9;

    readonly Panel _notes = new() { With = [new Grid { CellSize = new(312, 222), Gap = new(22, 22), Columns = 3, Align = new(.5f, 1), Padding = new(20, 26) }] };
    readonly Panel _details = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly BlockButton _deliver = new BlockButton(Tone.Leaf) { Icon = "truck", FontSize = 40, IgnoresDoubleClicks = true }.Localized(Deliver);
    readonly RoundButton _remove = new(Tone.Milk, "delete", 46) { IgnoresDoubleClicks = true };
    int _chosen, _waiting;

    /// <summary>The notes as they hang, by place. The chosen one is where goods leave from.</summary>
    OrderItemView[] _views = [];

    Order?[] _hanging = [];

    public OrderBoardScreen() : base(Orders, StallWindow.Orders)
    {
        _notes.Object.Add(new ShapeImage { Shape = new WellShape(Color.Hex(0xD9A871), Color.Hex(0xB9854F), 26) });
        _notes.Rect.Anchor = Anchor.Fill;
        _notes.Rect.Margins = new(22, 0, 580, 24);
        _deliver.Clicked = () => Collect().Forget();
        _deliver.Rect.Anchor = Anchor.FillBottom;
        _deliver.Rect.Size = new(0, 106);
        _remove.Clicked = () => Remove().Forget();
        _remove.Rect.Anchor = Anchor.BottomLeft;
        _remove.Rect.Position = new(26, 30);
        var paper = new Panel
        {
            With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 7) { HasShadow = false } }],
            Rect = { AnchorMin = new(1, 0), AnchorMax = new(1, 1), Pivot = new(1, .5f), Margins = new(0, 0, 22, 24), Size = new(532, -24) },
            Children = [_details, _deliver, _remove],
        };
        Content.Object.AddChild(_notes);
        Content.Object.AddChild(paper);
        SubscribeWhenActive(Refresh).To<Orderboard>();
    }

    public override ScreenType screenType => ScreenType.Orderboard;

    static Orderboard Board => Orderboard.InstanceReadonly;

    /// <summary>Places whose next order is still to come.</summary>
    static int Waiting => Board.orders.Count(order => order is { IsCooldown: true });

    Order? Chosen => Board.orders.At(_chosen) is { IsCooldown: false } order ? order : null;

    public Task Setup()
    {
        _hanging = [];
        ChooseBest();
        Refresh();
        return Task.CompletedTask;
    }

    /// <summary>Opens it with that note.</summary>
    public Task Setup(Order order)
    {
        _hanging = [];
        _chosen = Array.IndexOf(Board.orders, order);
        Refresh();
        return Task.CompletedTask;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(VornSchedule.EachSecond(RefreshWaiting));
    }

    /// <summary>What can be handed in comes first.</summary>
    void ChooseBest()
    {
        int ready = Array.FindIndex(Board.orders, order => order is { IsCooldown: false, CanComplete: true });
        _chosen = Math.Max(0, ready >= 0 ? ready : Array.FindIndex(Board.orders, order => order is { IsCooldown: false }));
    }

    void Refresh()
    {
        _waiting = Waiting;
        if (Chosen == null)
            ChooseBest();
        ShowNotes();
        ShowDetails();
    }

    /// <summary>Where an order was delivered or thrown away, its note shrinks, and the next one pops in.</summary>
    void ShowNotes()
    {
        var before = _hanging;
        _notes.Object.DestroyChildren();
        _hanging = [.. Board.orders];
        _views = new OrderItemView[Math.Max(Places, Board.orders.Length)];
        for (int i = 0; i < _views.Length; i++)
        {
            int index = i;
            var place = new Panel { Children = [_views[i] = new OrderItemView(_hanging.At(i), i, i == _chosen, () => Choose(index))] };
            _notes.Object.AddChild(place);
            if (before.At(i) is { } old && old != _hanging.At(i))
                _views[i].Replace(place.Object.AddChild(new OrderItemView(old, i, i == _chosen)));
        }
    }

    /// <summary>Nothing in the profile changes when a wait is over.</summary>
    void RefreshWaiting()
    {
        if (Waiting != _waiting)
            Refresh();
        else
            ShowDelivery();
    }

    /// <summary>The truck may still be out with the last order.</summary>
    void ShowDelivery()
    {
        _deliver.Interactable = Chosen is { CanComplete: true } && Board.collectTime.Passed;
        _deliver.Price = Board.collectTime.Passed ? "" : Board.collectTime.TimeLeft.GetFormatter().Countdown;
    }

    void Choose(int index)
    {
        SoundConfig.C.orderboardChangeOrderEvent.PlayOnceInUI();
        _chosen = index;
        Refresh();
    }

    void ShowDetails()
    {
        _details.Object.DestroyChildren();
        _deliver.Object.Active = Chosen != null;
        _remove.Object.Active = Chosen != null && Board.CanRemove;
        // It takes the room of the other button when there is none.
        _deliver.Rect.Margins = new(_remove.Object.Active ? 142 : 26, 0, 26, 26);
        if (Chosen is not { } order)
            return;
        ShowDelivery();
        if (order.character?.Data is { } person)
            AddPerson(person);

        var needs = new SimpleList { prefab = () => new NeedItemStackFull(size: 140), With = [new Row { Gap = 26, Align = new(.5f) }], Rect = { Anchor = Anchor.FillTop, Size = new(0, 180), Position = new(0, -218) } };
        needs.SetData(order.required);
        _details.Object.AddChild(needs);
        AddReward(order);
    }

    void AddPerson(CharacterData person)
    {
        var portrait = new Portrait(App.Assets.Get<Sprite>(person.icon.guid), Color.Hex(0xF9C7D4), 78);
        portrait.Rect.Anchor = Anchor.TopLeft;
        portrait.Rect.Position = new(24, -40);
        var message = Lettering.Sentence("", 25).Localized(person.orderMessage.EmptyKey ? null : person.orderMessage);
        message.Rect.PreferredWidth = 232;
        _details.Object.AddChild(portrait);
        _details.Object.AddChild(new Bubble(Lettering.Plain("", 28).Localized(person.caption), message)
        {
            Color = Palette.Butter,
            TailFrom = new(0, .5f),
            TailLength = 22,
            Padding = new(24, 18),
            Rect = { Anchor = Anchor.TopLeft, Position = new(206, -40) },
        });
    }

    void AddReward(Order order)
    {
        var row = new Panel { With = [new Row { Gap = 14, Align = new(.5f) }] };
        foreach (var stack in order.AwardWithPerks)
        {
            row.Object.AddChild(Icons.Inline(stack.GetIcon(), 76));
            row.Object.AddChild(Lettering.Plain($"{stack.amount:N0}", 38));
        }
        _details.Object.AddChild(new Panel
        {
            With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 24 }, TakesPointers = false }, new Column { Gap = 10, Align = new(.5f) }],
            Rect = { Anchor = Anchor.FillTop, Size = new(-48, 138), Position = new(0, -420) },
            Children = [Lettering.Plain("", 26, Palette.Mocha).Localized(YouGet), row],
        });
    }

    async Task Collect()
    {
        if (Chosen is not { CanComplete: true } order || !Board.collectTime.Passed)
            return;
        if (!Inventory.InstanceReadonly.EnoughStorageLimit(order.AwardWithPerks))
        {
            _deliver.Refuse();
            SoundConfig.C.notPossible.PlayOnceInUI();
            return;
        }
        using var busy = Lock();
        order.required.PlaySpendResources();
        SoundConfig.C.orderboardApplyOrderEvent.PlayOnceInUI();
        var note = _views[_chosen].Rect.ScreenAt(.5f, .5f);
        var response = await new Orderboard.CollectOrderRequest { orderId = _chosen, required = order.required };
        if (order.character is { } receiver && GameScenePlayerCity.Get()?.GetSlot(receiver.building) is { } house)
            GameSceneDelivery.Get()?.DeliverTo(house, Board.collectTime).Forget();
        DropSystem.Fly(order.required, note, _deliver.Rect.ScreenAt(.15f, .5f), this);
        // Only coins have a counter here.
        DropSystem.Drop((response.rewards ?? []).Where(stack => stack.IsCurrency(CurrencyType.Money)), _details.Rect.ScreenAt(.5f, .35f), this, skipWaiting: true);
    }

    async Task Remove()
    {
        using var busy = Lock();
        SoundConfig.C.orderboardRemoveOrderEvent.PlayOnceInUI();
        await new Orderboard.RemoveOrderRequest { orderId = _chosen };
    }
}
