using Corvane.Games;
using Corvane.Gui.Events;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>Offers shovels for the digging event: for diamonds, for a rewarded video, and regularly for free.</summary>
public sealed partial class GoldDiggerShovelsScreen : AddEventLifeScreen, IScreenSetup<GoldDiggerEventBehavior>
{
    static readonly Lkey Header = "Shovels";

    readonly ShovelBed _shovels = new();
    GoldDiggerEventBehavior _promo = null!;

    public GoldDiggerShovelsScreen()
    {
        // The width depends on the number of offers.
        Popup.Rect.Size = new(0, 510);
        Popup.Content.Add(_shovels.In(Anchor.Fill));
        // The buttons of the offers must be drawn in front of the shovels.
        _shovels.Object.SiblingIndex = 0;
    }

    public async Task Setup(GoldDiggerEventBehavior promo)
    {
        _promo = promo;
        await Setup(new Data(promo));
        Popup.Board.Localized(Header);
        ShowShovels();
    }

    protected internal override Task OnOpen()
    {
        var opening = base.OnOpen();
        StorageData.Data.OnVideoOffered(_promo);
        GoldDiggerEventTutorial.StartScoopTakeTutorial(_promo.Data).Forget();
        return opening;
    }

    protected override IEnumerable<LifeUIStateData> GetLifesList() =>
    [
        .. base.GetLifesList(),
        new ItemAdvertisementUIView.Data(this, _promo.CurrencyShopData),
        new LifeAccumulationUIView.Data(this, _promo, _promo.EventWithCost.EventCurrencyCost),
    ];

    /// <summary>Shows each offer as shovels in the ground. Of its card, only the button remains.</summary>
    void ShowShovels()
    {
        BaseItemUIState[] offers = [.. Cards.Select(card => card.CurrentState!)];
        foreach (var offer in offers)
            offer.ShowOnlyButton();
        float width = Popup.Rect.Size.X - 2 * WoodPanelShape.Frame;
        _shovels.Show(_promo.Data.eventCurrencyCost.GetIconSprite(), [.. offers.Select(offer => offer.Count)], ItemUIView.Size.X + Gap, width);
    }
}
