using Corvane.Spending;

namespace Corvane.Gui.Spending;

/// <summary>A tile for a needed item. It can have a button that buys the missing amount or takes the player to the item's source.</summary>
public sealed class NeedItemStackFull : UIComponent, IDataView<ItemStack>, IDataView<INeedItemResource>
{
    const float ButtonHeight = 66;

    readonly Need _need;
    readonly ItemFinderView _finder = new();
    readonly BlockButton? _buy, _show;

    /// <param name="hasButtons">Whether the tile has a button while the player lacks the item.</param>
    public NeedItemStackFull(float size = 150, bool hasButtons = false)
    {
        _need = new("question", size);
        _need.Object.AddChild(_finder);
        With = [new Column { Gap = 34, Align = new(.5f, 1) }];
        Children = [_need];
        if (!hasButtons)
            return;
        _buy = AddButton(new(Tone.Plum, radius: 20) { Icon = "cash", IgnoresDoubleClicks = true, Clicked = () => Buy().Forget() });
        _show = AddButton(new BlockButton(Tone.Sky, radius: 20) { Clicked = () => ShowBuilding().Forget() }.Localized(GlobalKeys.ShowCaps));
    }

    public enum ItemStackFormat
    {
        /// <summary>The amount that the player has, and the amount that is needed: "3/5".</summary>
        Relative = 0,

        /// <summary>Only the missing amount: "2".</summary>
        Missing = 1,
    }

    public ItemStackFormat format { get; init; }

    public INeedItemResource? Data { get; private set; }

    public void SetData(ItemStack data) => SetData(new NeedItemWithInventoryResource(data));

    public void SetData(INeedItemResource data)
    {
        Data = data;
        var stack = _finder.Stack = data.Stack;
        _need.Picture.Sprite = stack.GetIconSprite() ?? IconExtentions.GetSpriteByName("question");
        int missing = data.Missing;
        // Only NeedItemWithInventoryResource subtracts what the player has. For other data, the whole amount is missing.
        if (format == ItemStackFormat.Missing || data is not NeedItemWithInventoryResource)
            _need.ShowMissing(missing);
        else if (stack.IsCurrency(CurrencyType.Money) || stack.IsCurrency(CurrencyType.Cash))
            _need.Show(missing <= 0, $"{stack.amount:N0}");
        else
            _need.Show(data.Bought ? stack.amount : Inventory.InstanceReadonly.Count(stack), stack.amount);

        int price = missing > 0 ? data.GetCashCost() : 0;
        _buy?.Price = $"{price:N0}";
        _buy?.Object.Active = !stack.IsFromExpedition() && price is > 0 and < SharedUtils.NotForSale;
        _show?.Object.Active = missing > 0 && stack.IsFromExpedition();
    }

    BlockButton AddButton(BlockButton button)
    {
        button.FontSize = 28;
        button.Rect.Size = new(_need.Rect.Size.X, ButtonHeight);
        Object.AddChild(button);
        return button;
    }

    async Task Buy()
    {
        var data = Data!;
        int price = data.GetCashCost();
        var location = Object.GetAbove<INeedResourceScreen>()?.Location;
        if (!await UserGlobal.EnsureEnoughCash(price, withInventory: true, location))
            return;
        ItemStack.Cash(price).AsEnumerable().PlaySpendResources();
        using (ScreenController.LockScreen())
        {
            await data.Buy(location);
            if (!IsDestroyed)
                SetData(data);
        }
    }

    async Task ShowBuilding()
    {
        using (ScreenController.LockScreen())
            await ItemFinderUtils.ShowBuilding(Data!.Stack, needTap: false);
    }
}
