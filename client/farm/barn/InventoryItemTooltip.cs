namespace Corvane.Gui.Farm;

/// <summary>Lets the player sell items from the barn: shows the chosen amount and its price.</summary>
public sealed class InventoryItemTooltip : TooltipBase
{
    static readonly Lkey Sell = "Sell";
    static readonly Lkey<int> InTheBarn = "[value] in the barn";

    readonly Label _name = Lettering.Plain("", 34).Aligned(0).Shrinking(24),
        _stock = Lettering.Plain("", 24, Palette.Mocha).Aligned(1),
        _count = Lettering.Plain("", 44);
    readonly HoldButton _decreaseHold, _increaseHold;
    ItemData _item = null!;
    int _amount;

    public InventoryItemTooltip()
    {
        Decrease = new(Tone.Milk, "remove", 34) { With = [_decreaseHold = new() { OnTriggered = () => Change(-1) }] };
        Increase = new(Tone.Milk, "add", 34) { With = [_increaseHold = new() { OnTriggered = () => Change(1) }] };
        SellButton = new BlockButton(Tone.Leaf) { Icon = "money", FontSize = 34, Clicked = () => SellClick().Forget() }.Localized(Sell);
        var amount = new Row { Align = new(0, .5f), Children = [Decrease, _count.Sized(80), Increase] };
        Bubble.Add(new Column
        {
            Gap = 12,
            Children =
            [
                new Row { Padding = new(6, 0, 0, 0), Align = new(0, .5f), Children = [_name.Sized(290, 44), _stock.Sized(200, 34)] },
                new Row { Gap = 20, Align = new(0, .5f), Children = [amount, SellButton.Sized(264, 92)] }
            ]
        });
    }

    public RoundButton Decrease { get; }

    public RoundButton Increase { get; }

    public BlockButton SellButton { get; }

    int ItemCount => Inventory.InstanceReadonly.Count(_item);

    /// <summary>Shows the tooltip for an item. Half of the stored amount is selected at first.</summary>
    public void Show(InventoryItemView goods, ItemData item)
    {
        _item = item;
        _name.Localized(item.caption);
        _amount = Math.Max(ItemCount / 2, 1);
        Refresh();
        Show(goods.Rect, null);
    }

    protected override void Refresh()
    {
        _stock.Localized(InTheBarn[ItemCount]);
        _count.Text = $"{_amount}";
        SellButton.Price = $"{_amount * _item.moneyCount:N0}";
        // A button with a price ignores double clicks, so that the player doesn't pay twice. This button only earns the player money.
        SellButton.IgnoresDoubleClicks = false;
        _decreaseHold.Active = _amount > 1;
        _increaseHold.Active = _amount < ItemCount;
    }

    void Change(int by)
    {
        _amount = Math.Clamp(_amount + by, 1, Math.Max(ItemCount, 1));
        Refresh();
    }

    async Task SellClick()
    {
        Close();
        using var busy = ScreenController.LockScreen();
        SoundConfig.C.flyoutMoney.PlayOnceInUI();
        await new Inventory.SellItems { item = _item, amount = _amount };
    }
}
