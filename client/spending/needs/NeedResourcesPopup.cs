using Corvane.Spending;
using Corvane.Tutorials;

namespace Corvane.Gui.Spending;

/// <summary>Lists what something costs. The caller can choose the texts. The result is true if the player has everything or has bought the rest.</summary>
public sealed class NeedResourcesPopup : NeedsPopup, IScreenSetup<NeedResourcesPopup.PopupData>
{
    static readonly Lkey Header = "What it takes";
    static readonly Lkey Tip = "Make the missing materials yourself, or buy them.";
    static readonly Lkey Button = "Buy the rest";

    PopupData _data = new([]);

    /// <summary>Whether the popup keeps its contents although the inventory changes, because the player is paying or the popup is closing.</summary>
    bool _isFrozen;

    public NeedResourcesPopup() : base(itemsHaveButtons: true)
    {
        BuyButton = AddButton(Tone.Plum, Buy);
        SubscribeWhenActive(UpdateData).To<Inventory>();
    }

    /// <summary>The contents of the popup. Texts that are null are replaced with default ones.</summary>
    /// <param name="Stack">The complete cost.</param>
    /// <param name="Location">Where the player is, for analytics.</param>
    /// <param name="Tip">The sentence above the items. It is only shown if items are missing.</param>
    public readonly record struct PopupData(
        IReadOnlyList<ItemStack> Stack, LocationType? Location = null, Lkey? Header = null, Lkey? Tip = null, Lkey? Button = null);

    public override LocationType? Location => _data.Location;

    public BlockButton BuyButton { get; }

    public Task Setup(PopupData data)
    {
        _data = data;
        _isFrozen = false;
        BuyButton.Localized(data.Button ?? Button);
        // Items from expeditions aren't for sale. The player can't get them while the popup is open, so this doesn't change.
        BuyButton.Interactable = !GetMissing().Any(stack => stack.IsFromExpedition());
        UpdateData();
        return Task.CompletedTask;
    }

    void UpdateData()
    {
        if (_isFrozen)
            return;
        var missing = GetMissing();
        // The sentence above the items tells where they come from. Coins need no such explanation.
        bool lacksThings = missing.Any(stack => stack.stackType != StackType.Currency);
        var items = _data.Stack.Select(stack => new NeedItemWithInventoryResource(stack));
        SetContents(_data.Header ?? Header, lacksThings ? _data.Tip ?? Tip : LString.Empty, items, BuyButton);
        int? price = GetPrice(missing);
        BuyButton.Tone = price == 0 ? Tone.Leaf : Tone.Plum;
        BuyButton.Icon = price > 0 ? "cash" : null;
        BuyButton.Price = price > 0 ? $"{price:N0}" : "";
        Offer.FindMaterials(missing);
        // Ships bring materials. A tutorial shows this when the player lacks some for the first time. Later calls do nothing.
        if (missing.Any(stack => stack.item?.category == ItemData.Category.Materials))
            CargoportTutorial.StartForMaterials();
    }

    async Task Buy()
    {
        _isFrozen = true;
        bool hasAll = false;
        try
        {
            hasAll = await BuyMissing();
        }
        finally
        {
            // If the player has gone to the bank instead, the popup can't close now. It stays open below the bank, and must show the new wallet.
            _isFrozen = hasAll;
        }
        CloseWithResult(hasAll);
    }

    /// <summary>Buys the missing items for the price on the button, or shows where they come from. Returns whether the player has everything now.</summary>
    async Task<bool> BuyMissing()
    {
        var missing = GetMissing();
        if (GetPrice(missing) is > 0 and var price)
        {
            var purchase = new Inventory.Buy { stacks = missing, location = Location ?? LocationType.Main };
            if (!await UserGlobal.SendRequestIfEnough(price, purchase, Location))
                return false;
        }
        return await UserGlobal.EnsureEnough(_data.Stack, Location);
    }

    ItemStack[] GetMissing() => [.. SharedUtils.GetMissingItems(_data.Stack)];

    /// <summary>Returns the price of the missing items in diamonds: 0 if nothing is missing, or null if they aren't all for sale.</summary>
    static int? GetPrice(ItemStack[] missing) => SharedUtils.GetCashCost(missing) is < SharedUtils.NotForSale and var price ? price : null;
}
