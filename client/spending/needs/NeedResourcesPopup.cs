using Corvane.Kit;
using Corvane.Modules;
using Corvane.Spending;
using Corvane.Tutorials;

namespace Corvane.Gui.Spending;

/// <summary>Lists what a piece of work takes, in words of the caller. Answers true when the player has all of it, or has bought the rest.</summary>
public sealed class NeedResourcesPopup : NeedsPopup, IScreenSetup<NeedResourcesPopup.PopupData>
{
    static readonly Lkey Header = "What it takes";
    static readonly Lkey Tip = "Make the missing materials yourself, or buy them.";
    static readonly Lkey Button = "Buy missing";

    readonly BlockButton _buyButton;
    PopupData _data = new([]);

    /// <summary>The player buys what is missing. The popup closes then, and stays as it is until it has gone.</summary>
    bool _isDone;

    public NeedResourcesPopup() : base(rowsHaveButtons: true)
    {
        _buyButton = AddButton(Tone.Plum, Buy);
        SubscribeWhenActive(UpdateData).To<Inventory>();
    }

    /// <param name="Stack">All that is needed.</param>
    /// <param name="Location">Where the player is.</param>
    /// <param name="Header">Null: the popup's own words. The same for the other texts.</param>
    public readonly record struct PopupData(IReadOnlyList<ItemStack> Stack, LocationType? Location = null, Lkey? Header = null, Lkey? Tip = null, Lkey? Button = null);

    public override LocationType? Location => _data.Location;

    public BlockButton BuyButton => _buyButton;

    public Task Setup(PopupData data)
    {
        (_data, _isDone) = (data, false);
        _buyButton.Localized(data.Button ?? Button);
        // What an expedition finds is not for sale.
        _buyButton.Interactable = data.Stack.All(stack => stack.stackType is not (StackType.ExpeditionItem or StackType.ExpeditionCommonItem) || Inventory.InstanceReadonly.Enough(stack));
        UpdateData();
        return Task.CompletedTask;
    }

    void UpdateData()
    {
        if (_isDone)
            return;
        // It tells where things come from. Of coins everybody knows.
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

    /// <summary>Sells what the button's price counts. What isn't for sale the player is led to.</summary>
    async Task Buy()
    {
        _isDone = true;
        ItemStack[] missing = [.. SharedUtils.GetMissingItems(_data.Stack)];
        bool isRefused = SharedUtils.GetCashCost(missing) is var price and > 0 and < SharedUtils.NotForSale
            && !await UserGlobal.SendRequestIfEnough(price, new Inventory.Buy { stacks = missing, location = Location ?? LocationType.Main }, Location);
        // Whoever has gone to the bank comes back to it.
        _isDone = !isRefused && await UserGlobal.EnsureEnough(_data.Stack, Location);
        CloseWithResult(_isDone);
    }
}
