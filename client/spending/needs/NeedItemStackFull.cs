using Corvane.Spending;

namespace Corvane.Gui.Spending;

/// <summary>A tile for a needed item. It can have a button that buys the missing amount or takes the player to the item's source.</summary>
public sealed class NeedItemStackFull : UIComponent, IDataView<ItemStack>, IDataView<INeedItemResource>
{
    readonly Need _need;

    /// <summary>Tells what the item is and where it comes from when the player presses the picture.</summary>
    readonly ItemFinderView _finder = new();

    /// <summary>The buttons below the picture. At most one is visible. Null if the tile has no buttons.</summary>
    readonly BlockButton? _buy, _show;

    /// <param name="size">The width and height of the picture, in UI units.</param>
    /// <param name="hasButtons">Whether the tile has a button while the player lacks the item.</param>
    public NeedItemStackFull(float size = 150, bool hasButtons = false)
    {
        _need = new("question", size);
        _need.Object.AddChild(_finder);
        With = [new Column { Gap = 34, Align = new(.5f, 1) }];
        Children = [_need];
        if (!hasButtons)
            return;
        _buy = new(Tone.Plum, radius: 20) { FontSize = 28, Icon = "cash", IgnoresDoubleClicks = true, Clicked = () => Buy().Forget() };
        _show = new BlockButton(Tone.Sky, radius: 20) { FontSize = 28, Clicked = () => ShowBuilding().Forget() }.Localized(GlobalKeys.ShowCaps);
        this.Add(_buy.Sized(size, 66), _show.Sized(size, 66));
    }

    public enum ItemStackFormat
    {
        /// <summary>The amount that the player has, and the amount that is needed: "3/5".</summary>
        Relative = 0,

        /// <summary>Only the missing amount: "2".</summary>
        Missing = 1,
    }

    /// <summary>How the tile shows the amount. If only the missing amount is known, it always shows that.</summary>
    public ItemStackFormat format { get; init; }

    public INeedItemResource? Data { get; private set; }

    public void SetData(ItemStack data) => SetData(new NeedItemWithInventoryResource(data));

    public void SetData(INeedItemResource data)
    {
        Data = data;
        _finder.Stack = data.Stack;
        _need.Picture.Sprite = data.Stack.GetIconSprite() ?? IconExtentions.GetSpriteByName("question");
        ShowAmount(data);

        int price = data.Missing > 0 ? data.GetCashCost() : 0;
        _buy?.Price = $"{price:N0}";
        _buy?.Object.Active = price is > 0 and < SharedUtils.NotForSale;
        // Items from expeditions aren't for sale. Instead, the player can see where to find them.
        _show?.Object.Active = data.Missing > 0 && data.Stack.IsFromExpedition();
    }

    void ShowAmount(INeedItemResource data)
    {
        int needed = data.Stack.amount;
        // Prices can be so high that two numbers wouldn't fit below the picture.
        bool isPrice = data.Stack.IsCurrency(CurrencyType.Money) || data.Stack.IsCurrency(CurrencyType.Cash);
        if (format == ItemStackFormat.Missing || data.Owned is not { } owned)
            _need.ShowMissing(data.Missing);
        else if (isPrice)
            _need.Show(isEnough: owned >= needed, $"{needed:N0}");
        else
            _need.Show(owned, needed);
    }

    async Task Buy()
    {
        var data = Data!;
        int price = data.GetCashCost();
        var location = Object.GetAbove<INeedResourceScreen>()?.Location;
        bool canPay = await UserGlobal.EnsureEnoughCash(price, withInventory: true, location);
        if (!canPay)
            return;
        ItemStack.Cash(price).AsEnumerable().PlaySpendResources();
        using var busy = ScreenController.LockScreen();
        await data.Buy(location);
        if (!IsDestroyed)
            SetData(data);
    }

    async Task ShowBuilding()
    {
        using (ScreenController.LockScreen())
            await ItemFinderUtils.ShowBuilding(Data!.Stack, needTap: false);
    }
}
