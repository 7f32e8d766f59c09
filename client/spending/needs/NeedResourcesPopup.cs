using Corvane.Kit;
using Corvane.Modules;
using Corvane.Spending;
using Corvane.Tutorials;

namespace Corvane.Gui.Spending;

/// <summary>Lists what something costs. The caller can choose the texts. The result is true if the player has everything or has bought the rest.</summary>
public sealed class NeedResourcesPopup : NeedsPopup, IScreenSetup<NeedResourcesPopup.PopupData>
{
    static readonly Lkey Header = "What it takes";
    static readonly Lkey Tip = "Make the missing materials yourself, or buy them.";
    static readonly Lkey Button = "Buy the rest";

    readonly BlockButton _buyButton;
    PopupData _data = new([]);

    /// <summary>Whether the popup is about to close and no longer updates its contents.</summary>
    bool _isDone;

    public NeedResourcesPopup() : base(rowsHaveButtons: true)
    {
        _buyButton = AddButton(Tone.Plum, Buy);
        SubscribeWhenActive(UpdateData).To<Inventory>();
    }

    /// <summary>The contents of the popup. Texts that are null are replaced with default ones.</summary>
    /// <param name="Stack">The complete cost.</param>
    /// <param name="Location">Where the player is, for analytics.</param>
    /// <param name="Header">The title.</param>
    /// <param name="Tip">The sentence above the items. It is only shown if items are missing.</param>
    /// <param name="Button">The text of the button.</param>
    public readonly record struct PopupData(
        IReadOnlyList<ItemStack> Stack, LocationType? Location = null, Lkey? Header = null, Lkey? Tip = null, Lkey? Button = null);

    public override LocationType? Location => _data.Location;

    public BlockButton BuyButton => _buyButton;

    public Task Setup(PopupData data)
    {
        _data = data;
        _isDone = false;
        _buyButton.Localized(data.Button ?? Button);
        // Items from expeditions aren't for sale.
        _buyButton.Interactable = data.Stack.All(stack =>
            stack.stackType is not (StackType.ExpeditionItem or StackType.ExpeditionCommonItem) || Inventory.InstanceReadonly.Enough(stack));
        UpdateData();
        return Task.CompletedTask;
    }

    void UpdateData()
    {
        if (_isDone)
            return;
        // The sentence above the items tells where they come from. Coins need no such explanation.
        bool lacksThings = _data.Stack.Any(stack => stack.stackType != StackType.Currency && !Inventory.InstanceReadonly.Enough(stack));
        SetTexts(_data.Header ?? Header, lacksThings ? _data.Tip ?? Tip : LString.Empty);
        SetRows(_data.Stack);
        int price = SharedUtils.GetMissingCashCost(_data.Stack);
        _buyButton.Tone = price > 0 ? Tone.Plum : Tone.Leaf;
        _buyButton.Icon = price is > 0 and < SharedUtils.NotForSale ? "cash" : null;
        _buyButton.Price = _buyButton.Icon != null ? $"{price:N0}" : "";
        Offer.FindMaterials(_data.Stack.Where(stack => !Inventory.InstanceReadonly.Enough(stack)));
        FitHeight();
        if (_data.Stack.Any(stack => stack.item?.category == ItemData.Category.Materials && !Inventory.InstanceReadonly.Enough(stack)))
            CargoportTutorial.StartForMaterials();
    }

    /// <summary>Buys the missing items for the price on the button. If some items aren't for sale, shows where they come from.</summary>
    async Task Buy()
    {
        _isDone = true;
        ItemStack[] missing = [.. SharedUtils.GetMissingItems(_data.Stack)];
        int price = SharedUtils.GetCashCost(missing);
        bool isForSale = price is > 0 and < SharedUtils.NotForSale;
        var purchase = new Inventory.Buy { stacks = missing, location = Location ?? LocationType.Main };
        bool isRefused = isForSale && !await UserGlobal.SendRequestIfEnough(price, purchase, Location);
        _isDone = !isRefused && await UserGlobal.EnsureEnough(_data.Stack, Location);
        // If the bank has opened above this popup, the popup stays open. It then updates its contents again.
        CloseWithResult(_isDone);
    }
}
