using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Spending;

/// <summary>Lists the items that the player lacks. Sells all of them together, or takes the player to their source.</summary>
/// <remarks>This part shows and sells the items. The others describe what the player needs, and choose the texts and the source for it.</remarks>
public sealed partial class NotEnoughResourcesPopup : NeedsPopup, IScreenSetup<NotEnoughResourcesPopup.Data>
{
    static readonly Lkey BlastButtonText = "To the yard";
    static readonly Lkey Buy = "Buy the rest";
    static readonly Lkey Bank = "To the bank";

    readonly BlockButton _bankButton;

    /// <summary>The items that the player needs. Empty until the first setup.</summary>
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

    /// <summary>Lets the player buy what is missing. Returns whether nothing is missing any more.</summary>
    /// <remarks>The popup doesn't open if nothing is missing, or if the player won't need the items much longer.</remarks>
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

    /// <summary>Shows what is missing now. Closes the popup if nothing is, or if the player no longer needs the items.</summary>
    /// <remarks>Called during the setup, when the popup has opened, and whenever the player's items change after that.</remarks>
    void UpdateData()
    {
        _cash = SharedUtils.GetCashCost(_data.MissingStacks);
        // During the setup, the popup isn't active and can't close yet.
        if (active && NotEnoughScreenType == ScreenType.Default && _cash < 1)
        {
            CloseWithResult(true);
            return;
        }
        BuyButton.Price = $"{_cash:N0}";
        Offer.FindMaterials(_data.MissingStacks);
        SetContents(_advice.Header, _advice.Tip, _data.Resources, ChooseButton());
        // The timer of CloseAt can't close the popup while another screen is above it, so check the time again.
        if (active && _data.ClosingTime is { Passed: true })
            Close();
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
        // The popup may get other data while this method waits.
        var data = _data;
        if (!await UserGlobal.EnsureEnoughCash(_cash, withInventory: true, Location, data.ClosingTime ?? Timestamp.Null, isSpeedup: false))
            return;
        using var busy = Lock();
        var request = new Inventory.Buy { stacks = [.. data.MissingStacks], location = Location ?? LocationType.Main };
        // From now on, nothing is missing. So UpdateData closes the popup when the request changes the player's items.
        data.MarkAllBought(true);
        bool isBought = false;
        using var end = new Finally(() => data.MarkAllBought(isBought));
        isBought = await UserGlobal.SendRequestIfEnough(_cash, request, Location, needConfirm: false);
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
