using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Spending;

/// <summary>Opens if the player can't pay for something. Lists the missing items, and sells them all together or takes the player to their source.</summary>
/// <remarks><see cref="Data"/> describes what the player needs. NotEnoughResourcesPopup.Shortage.cs chooses the texts and the source for it.</remarks>
public sealed partial class NotEnoughResourcesPopup : NeedsPopup, IScreenSetup<NotEnoughResourcesPopup.Data>
{
    // The texts of the buttons. Their names are also their keys in the translations, so they can't change.
    static readonly Lkey BlastButtonText = "To the yard";
    static readonly Lkey Buy = "Buy the rest";
    static readonly Lkey Bank = "To the bank";

    readonly BlockButton _bankButton;

    Data _data = new([], withInventory: true);

    /// <summary>The texts for the missing items, and the source to which the player can go.</summary>
    Advice _advice;

    /// <summary>The price on <see cref="BuyButton"/>, in diamonds.</summary>
    int _cash;

    public NotEnoughResourcesPopup() : base(itemsHaveButtons: false)
    {
        BuyButton = AddButton(Tone.Plum, BuyAll).Localized(Buy);
        ShowButton = AddButton(Tone.Sky, GoToSource);
        _bankButton = AddButton(Tone.Honey, GoToSource).Localized(Bank);
        BuyButton.Icon = "cash";
        SubscribeWhenActive(() => UpdateData(canClose: true)).To<Inventory>();
    }

    public BlockButton BuyButton { get; }

    /// <summary>Takes the player to the source of the missing items, unless that is the bank.</summary>
    public BlockButton ShowButton { get; }

    /// <summary>The kind of missing items. The popup sells only those of the kind <see cref="ScreenType.Default"/>.</summary>
    public ScreenType NotEnoughScreenType => _advice.Type;
    public override LocationType? Location => _data.location;

    /// <summary>Lets the player buy what is missing, unless it is too late for that. Returns whether nothing is missing any more.</summary>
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
        // While the popup opens, it can't close yet. The subscription calls UpdateData again when it has opened.
        UpdateData(canClose: active);
        CloseAt(data.ClosingTime);
        Track();
        return Task.CompletedTask;
    }

    BlockButton? ChooseButton() => NotEnoughScreenType switch
    {
        ScreenType.Default => _cash != SharedUtils.NotForSale ? BuyButton : null, // A single item without a price prevents the sale.
        ScreenType.NotEnoughCash or ScreenType.NotEnoughMoney or ScreenType.NotEnoughGoldenFeed => _bankButton,
        _ => _advice.Source != null ? ShowButton : null,
    };

    /// <summary>Shows what is missing now. Called for new data, when the popup has become the top screen, and when the player's items change.</summary>
    /// <param name="canClose">Whether to close the popup if nothing is missing any more or if it is too late. False while it opens.</param>
    void UpdateData(bool canClose)
    {
        // The price is 0 when nothing is missing any more. If the items aren't sold here, the popup stays open even then.
        if (canClose && NotEnoughScreenType == ScreenType.Default && _data.Price == 0)
        {
            CloseWithResult(true);
            return;
        }
        _cash = _data.Price;
        BuyButton.Price = $"{_cash:N0}";
        Offer.FindMaterials(_data.MissingStacks);
        SetContents(_advice.Header, _advice.Tip, _data.Resources, ChooseButton());
        // The timer of CloseAt has no effect while another screen is above the popup.
        if (canClose && _data.ClosingTime is { Passed: true })
            Close();
    }

    /// <summary>Buys all missing items. This changes the player's items, so <see cref="UpdateData"/> then closes the popup.</summary>
    async Task BuyAll()
    {
        // If the player lacks diamonds, this popup asks for these instead and gets other data, because each class of screen has only one instance.
        var data = _data;
        bool canPay = await UserGlobal.EnsureEnoughCash(_cash, withInventory: true, Location, data.ClosingTime ?? Timestamp.Null, isSpeedup: false);
        if (!canPay)
            return;
        using var busy = Lock();
        bool isBought = await data.Buy(_cash);
        if (!isBought)
            CloseWithResult(false);
    }

    async Task GoToSource()
    {
        var source = _advice.Source!; // Without a source, the buttons for it are hidden.
        // Don't wait until the popup has closed: a popup below it only stays open if the source is already opening.
        CloseWithResult(false);
        await source();
    }

    void Track()
    {
        bool isCurrency = NotEnoughScreenType is ScreenType.NotEnoughCash or ScreenType.NotEnoughMoney;
        var missing = isCurrency
            ? AnalyticsEvent.OpenCurrencyBuy(_data.FirstStack.currencyType, Location)
            : AnalyticsEvent.OpenResourceBuy(_data.Resources.Select(resource => resource.Stack), Location);
        missing.ClientTrack();
    }
}
