using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Spending;

/// <summary>Lists the items that the player lacks. Sells all of them together, or takes the player to their source.</summary>
/// <remarks>The result is true if nothing is missing any more: <c>if (await NotEnoughResourcesPopup.Show(new(cost, withInventory: true))) …</c>
/// This part contains the purchase. The others describe the missing items, and choose the texts and the source for them.</remarks>
public sealed partial class NotEnoughResourcesPopup : NeedsPopup, IScreenSetup<NotEnoughResourcesPopup.Data>
{
    static readonly Lkey BlastButtonText = "To the yard";
    static readonly Lkey Buy = "Buy the rest";
    static readonly Lkey Bank = "To the bank";

    readonly BlockButton _bankButton;
    Data _data = new([], withInventory: true);

    /// <summary>The texts for the missing items, and the source to which the player can go.</summary>
    Advice _advice;

    /// <summary>The price of all missing items, in diamonds. 0 if nothing is missing, <see cref="SharedUtils.NotForSale"/> if an item has no price.</summary>
    int _cash;

    public NotEnoughResourcesPopup() : base(itemsHaveButtons: false)
    {
        BuyButton = AddButton(Tone.Plum, BuyAll).Localized(Buy);
        ShowButton = AddButton(Tone.Sky, GoToSource);
        _bankButton = AddButton(Tone.Honey, GoToSource).Localized(Bank);
        BuyButton.Icon = "cash";
        SubscribeWhenActive(UpdateData).To<Inventory>();
    }

    public BlockButton BuyButton { get; }

    /// <summary>Takes the player to the source of the missing items, unless that is the bank.</summary>
    public BlockButton ShowButton { get; }

    public ScreenType NotEnoughScreenType => _advice.Type;

    public override LocationType? Location => _data.location;

    /// <summary>Opens the popup and returns its result. Doesn't open it if nothing is missing or the timeout is almost reached.</summary>
    public static async Task<bool> Show(Data data)
    {
        if (!data.Resources.Any())
            return true;
        return data.ClosingTime is not { Passed: true }
            && await ScreenController.Screen<NotEnoughResourcesPopup>().Show(data).WaitForResult<NotEnoughResourcesPopup, bool>();
    }

    public Task Setup(Data data)
    {
        _data = data;
        _advice = GetAdvice(data);
        ShowButton.Localized(NotEnoughScreenType == ScreenType.NotEnoughRuby ? BlastButtonText : GlobalKeys.ShowCaps);
        UpdateData();
        CloseAt(data.ClosingTime);
        Track();
        return Task.CompletedTask;
    }

    /// <summary>Shows what is missing now. Closes the popup instead if the player has bought or received everything.</summary>
    void UpdateData()
    {
        _cash = SharedUtils.GetCashCost(_data.MissingStacks);
        // The popup can't return a result during its setup. When it has opened, this method is called again.
        if (NotEnoughScreenType == ScreenType.Default && active && _cash < 1)
        {
            CloseWithResult(true);
            return;
        }
        // The timer can't close the popup while another screen is above it, so check the time again. The items stay visible while the popup closes.
        if (active && _data.ClosingTime is { Passed: true })
            Close();
        BuyButton.Price = $"{_cash:N0}";
        Offer.FindMaterials(_data.MissingStacks);
        SetContents(_advice.Header, _advice.Tip, _data.Resources, ChooseButton());
    }

    /// <summary>Returns the button that helps the player to get the missing items, or null if there is none.</summary>
    BlockButton? ChooseButton() => NotEnoughScreenType switch
    {
        ScreenType.Default => _cash != SharedUtils.NotForSale ? BuyButton : null,
        ScreenType.NotEnoughCash or ScreenType.NotEnoughMoney or ScreenType.NotEnoughGoldenFeed => _bankButton,
        _ => _advice.Source != null ? ShowButton : null,
    };

    async Task BuyAll()
    {
        var data = _data;
        if (!await UserGlobal.EnsureEnoughCash(_cash, withInventory: true, Location, data.ClosingTime ?? Timestamp.Null, isSpeedup: false))
            return;
        using var busy = Lock();
        var request = new Inventory.Buy { stacks = [.. data.MissingStacks], location = Location ?? LocationType.Main };
        // The request changes the wallet, which calls UpdateData. If all items are marked as bought by then, UpdateData closes the popup.
        data.MarkAllBought(true);
        bool isBought = false;
        try
        {
            isBought = await UserGlobal.SendRequestIfEnough(_cash, request, Location, needConfirm: false);
        }
        finally
        {
            if (!isBought)
                data.MarkAllBought(false);
        }
        if (!isBought)
            CloseWithResult(false);
    }

    async Task GoToSource()
    {
        var source = _advice.Source!;
        CloseWithResult(false);
        await source();
    }

    void Track()
    {
        var missing = NotEnoughScreenType switch
        {
            ScreenType.NotEnoughCash => AnalyticsEvent.OpenCurrencyBuy(CurrencyType.Cash, Location),
            ScreenType.NotEnoughMoney => AnalyticsEvent.OpenCurrencyBuy(CurrencyType.Money, Location),
            _ => AnalyticsEvent.OpenResourceBuy(_data.Resources.Select(resource => resource.Stack), Location),
        };
        missing.ClientTrack();
    }
}
