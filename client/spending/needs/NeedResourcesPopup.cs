using Corvane.Spending;
using Corvane.Tutorials;

namespace Corvane.Gui.Spending;

/// <summary>Lists what something costs, before the player pays. The result is true if the player agrees and has or buys everything.</summary>
/// <remarks>Stays open below a <see cref="NotEnoughResourcesPopup"/>. They are two classes because each screen class has only one instance.</remarks>
public sealed class NeedResourcesPopup : NeedsPopup, IScreenSetup<NeedResourcesPopup.PopupData>
{
    // The default texts. Their names are also their keys in the translations.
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
        BuyButton.Interactable = !new MissingItems(data.Stack).Stacks.Any(stack => stack.IsFromExpedition());
        UpdateData();
        return Task.CompletedTask;
    }

    void UpdateData()
    {
        if (_isFrozen)
            return;
        var missing = new MissingItems(_data.Stack);
        // The sentence above the items tells where they come from. Coins need no such explanation.
        bool lacksThings = missing.Stacks.Any(stack => stack.stackType != StackType.Currency);
        var items = _data.Stack.Select(stack => new NeedItemWithInventoryResource(stack));
        SetContents(_data.Header ?? Header, lacksThings ? _data.Tip ?? Tip : LString.Empty, items, BuyButton);
        BuyButton.Tone = missing.Price == 0 ? Tone.Leaf : Tone.Plum;
        BuyButton.Icon = missing.AreForSale ? "cash" : null;
        BuyButton.Price = missing.AreForSale ? $"{missing.Price:N0}" : "";
        Offer.FindMaterials(missing.Stacks);
        // Ships bring materials. A tutorial shows this once. It can't start during another tutorial, so this tries it after each change.
        if (missing.Stacks.Any(stack => stack.item?.category == ItemData.Category.Materials))
            CargoportTutorial.StartForMaterials();
    }

    async Task Buy()
    {
        _isFrozen = true;
        bool hasAll = false;
        try
        {
            var missing = new MissingItems(_data.Stack);
            bool isRefused = missing.AreForSale && !await missing.Buy(Location);
            // During the purchase, the popup can get another cost. The result must be about that one, so this reads it again.
            hasAll = !isRefused && await UserGlobal.EnsureEnough(_data.Stack, Location);
        }
        finally
        {
            _isFrozen = hasAll;
        }
        // If the player has gone to the bank instead, this has no effect: the popup stays open below the bank, and then shows what is still missing.
        CloseWithResult(hasAll);
    }
}
